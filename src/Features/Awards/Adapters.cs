namespace Twinsight.Awards;

/// <summary>Tells how many days of a month are done.</summary>
public delegate void OnAwardsDcProgressChanged(int year, int month, int completedDays);

/// <summary>How the daily challenge reaches the cabinet.</summary>
public interface IAwardsAdapterChallenges
{
    event OnAwardsDcProgressChanged? OnProgressChanged;

    /// <summary>The cups may have new pictures.</summary>
    event Action? OnContentUpdated;

    /// <summary>What builds without a cabinet have saved; it is asked for once.</summary>
    IReadOnlyList<(int Year, int Month, int CompletedDays)>? Migrate();

    /// <summary>The cabinet listens now, and may be told everything.</summary>
    void ReadyToListen();

    /// <summary>Shows a month of the daily challenge; false when that is not possible.</summary>
    bool OpenCalendar(int year, int month);

    bool UseAssetBundlesForCupsImage();

    /// <summary>What the asset server knows the cup of a month by.</summary>
    string GetCupAssetIdForMonth(DateTime date);
}

/// <summary>How live events and tournaments reach the cabinet.</summary>
public interface IAwardsAdapterEvents
{
    event Action<AwardEvent>? OnEventAwardChanged;

    event Action<List<AwardEvent>>? OnEventAwardsChanged;

    /// <summary>The awards that players had before there was a cabinet; they are asked for once.</summary>
    IReadOnlyList<AwardEvent>? Migrate();

    /// <summary>The cabinet listens now.</summary>
    void ReadyToListen();

    /// <summary>Where awards came from that an older cabinet has saved without saying so.</summary>
    IReadOnlyList<(string Id, AwardEventType Type, string ResourceId)>? MigrateLocalAwards();
}

/// <summary>What the cabinet needs of the game.</summary>
/// <param name="Pictures">Of cups and medals: <see cref="QgasSprites"/>, or what stands in for them.</param>
public sealed record AwardsManagerSetup(
    IDataProvider DataProvider,
    IJsonProvider JsonProvider,
    QuorAppController QuorAppController,
    IQuorUtils QuorUtils,
    IAwardsAdapterChallenges? AdapterChallenges,
    IAwardsAdapterEvents? AdapterEvents,
    IAwardPictures Pictures);
