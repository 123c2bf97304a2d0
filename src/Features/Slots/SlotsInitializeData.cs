namespace Twinsight.Slots;

/// <summary>The services and settings that the game passes to the tournament.</summary>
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

    /// <summary>Loads the pictures of the medals.</summary>
    public required IAwardPictures AwardsManager { get; init; }

    /// <summary>Opens the help page after an error; null when there is none.</summary>
    public QuorZendesk? Zendesk { get; init; }
}

/// <summary>The configurable tables of the slot machine.</summary>
public sealed record SlotsSettingsScriptable
{
    /// <summary>The strips of the reels, serialized by <see cref="SlotsSerializer"/>.</summary>
    public byte[] ReelsAsset { get; init; } = SlotsSerializer.Serialize(MachineTables.Reels);

    /// <summary>The payouts of the symbols, serialized by <see cref="SlotsSerializer"/>.</summary>
    public byte[] PaysAsset { get; init; } = SlotsSerializer.Serialize(MachineTables.Pays);
}
