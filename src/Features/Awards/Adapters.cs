namespace Twinsight.Awards;

/// <summary>Handles a change in the number of completed days of a month.</summary>
public delegate void OnAwardsDcProgressChanged(int year, int month, int completedDays);

/// <summary>Connects the daily challenge to the trophy cabinet.</summary>
public interface IAwardsAdapterChallenges
{
    event OnAwardsDcProgressChanged? OnProgressChanged;

    /// <summary>Raised when the pictures of the cups may have changed.</summary>
    event Action? OnContentUpdated;

    /// <summary>Returns the progress saved by versions without a cabinet. Called once.</summary>
    IReadOnlyList<(int Year, int Month, int CompletedDays)>? Migrate();

    /// <summary>Called when the cabinet has subscribed to the events; the adapter may now report all progress.</summary>
    void ReadyToListen();

    /// <summary>Opens the calendar at a month of the daily challenge; returns false when that is not possible.</summary>
    bool OpenCalendar(int year, int month);

    bool UseAssetBundlesForCupsImage();

    /// <summary>Returns the id of a month's cup on the asset server.</summary>
    string GetCupAssetIdForMonth(DateTime date);
}

/// <summary>Connects live events and tournaments to the trophy cabinet.</summary>
public interface IAwardsAdapterEvents
{
    event Action<AwardEvent>? OnEventAwardChanged;

    event Action<List<AwardEvent>>? OnEventAwardsChanged;

    /// <summary>Returns the awards that players received in versions without a cabinet. Called once.</summary>
    IReadOnlyList<AwardEvent>? Migrate();

    /// <summary>Called when the cabinet has subscribed to the events; the adapter may now report all awards.</summary>
    void ReadyToListen();

    /// <summary>Returns the event type and picture id of awards that older versions of the cabinet saved without them.</summary>
    IReadOnlyList<(string Id, AwardEventType Type, string ResourceId)>? MigrateLocalAwards();
}

/// <summary>The services and adapters that the cabinet needs.</summary>
/// <param name="Pictures">Loads the pictures of cups and medals: a <see cref="QgasSprites"/> or a replacement.</param>
public sealed record AwardsManagerSetup(
    IDataProvider DataProvider,
    IJsonProvider JsonProvider,
    QuorAppController QuorAppController,
    IQuorUtils QuorUtils,
    IAwardsAdapterChallenges? AdapterChallenges,
    IAwardsAdapterEvents? AdapterEvents,
    IAwardPictures Pictures);
