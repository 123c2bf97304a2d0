namespace Twinsight.Slots;

/// <summary>What the tournament needs of the game.</summary>
public sealed record SlotsInitializeData
{
    public required SlotsSettingsScriptable Settings { get; init; }

    public required ISlotsAdapter SlotsAdapter { get; init; }

    public required ISlotsAppStateSender AppStateSender { get; init; }

    public required ISlotsProgressCollection ProgressCollection { get; init; }

    public required IConfigController ConfigController { get; init; }

    public required IDataProvider DataProvider { get; init; }

    public required IJsonProvider JsonProvider { get; init; }

    public required IWebRequestProvider RequestsProvider { get; init; }

    public required IQuorAppControllerImpl AppController { get; init; }

    public required IQuorAbController AbController { get; init; }

    /// <summary>The medals' pictures.</summary>
    public required IAwardPictures AwardsManager { get; init; }

    /// <summary>Where players are sent when something went wrong; null when there is no such place.</summary>
    public QuorZendesk? Zendesk { get; init; }
}

/// <summary>What the makers choose for the tournament.</summary>
public sealed record SlotsSettingsScriptable
{
    /// <summary>The strips of the reels, as <see cref="SlotsSerializer"/> writes them.</summary>
    public byte[] ReelsAsset { get; init; } = SlotsSerializer.Serialize(MachineTables.Reels);

    /// <summary>What the symbols pay, in the same form.</summary>
    public byte[] PaysAsset { get; init; } = SlotsSerializer.Serialize(MachineTables.Pays);
}
