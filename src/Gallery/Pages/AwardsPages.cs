/*
 * Builds gallery pages that show the trophy cabinet with invented awards, in its filled, empty,
 * loading and offline states. Each page creates a DemoAwards and hands it to Open, which sets up
 * the AwardsManager first, then opens the cabinet as a popup over the page and switches the tab if
 * asked. DemoAwards plays three roles for the manager at once: it supplies pictures, challenge
 * progress and event awards. Event awards are handed over through Migrate, while monthly progress
 * is pushed as events from ReadyToListen.
 */
using Twinsight.Awards;

namespace Twinsight.Gallery;

/// <summary>The trophy cabinet over the menu, with made-up awards.</summary>
internal static class AwardsPages
{
    [GalleryPage("awards", IsMirrored = false)]
    public static void BuildCups(Node page, PageSteps steps)
    {
        var awards = Open(page, new DemoAwards(DemoAwards.Events));
        // The path must match the names of the nodes in the window. If a part of it isn't found,
        // the null checks skip the press without an error.
        steps.Do("Open the events", () => page.Find("AwardsScreenVc/Stage/Content/Sheet/Segments/Inside/Items/Segment 1")?.Get<Button>()?.Press())
            .Check("No award is marked as new", () => awards.GetTotalUnwatched() == 0);
    }

    [GalleryPage("awards-events", IsMirrored = false)]
    public static void BuildEvents(Node page) =>
        Open(page, new DemoAwards(DemoAwards.Events), ActiveOptions.Events | ActiveOptions.Challenges, AwardsTabType.Events);

    /// <summary>
    /// An empty list makes Migrate return no awards, so the events tab opens with nothing in it.
    /// </summary>
    [GalleryPage("awards-events-none", IsMirrored = false)]
    public static void BuildNone(Node page) => Open(page, new DemoAwards([]), ActiveOptions.Events | ActiveOptions.Challenges, AwardsTabType.Events);

    /// <summary>
    /// With IsSlow, ProvideCupSprite calls neither of its callbacks, which keeps the pictures in
    /// their loading state.
    /// </summary>
    [GalleryPage("awards-coming", IsMirrored = false)]
    public static void BuildComing(Node page) => Open(page, new DemoAwards(DemoAwards.Events) { IsSlow = true });

    [GalleryPage("awards-offline", IsMirrored = false)]
    public static void BuildOffline(Node page) => Open(page, new DemoAwards(DemoAwards.Events) { IsOffline = true });

    /// <summary>
    /// Returns the manager and not the window, so that a page can question it in its checks, as
    /// BuildCups does.
    /// </summary>
    private static AwardsManager Open(
        Node page, DemoAwards awards, ActiveOptions options = ActiveOptions.Events | ActiveOptions.Challenges, AwardsTabType tab = AwardsTabType.Challenges)
    {
        var cabinet = awards.CreateCabinet(options);
        var windows = WindowsPage.Open(page);
        var window = windows.Open<AwardsScreenVc>(isPopup: true);
        // The challenges tab isn't selected here, so for that value the window keeps the tab it
        // opens with.
        if (tab == AwardsTabType.Events) window.Select(tab);
        return cabinet;
    }
}

/// <summary>Made-up cups, medals and postcards.</summary>
internal sealed class DemoAwards(IReadOnlyList<AwardEvent> events) : IAwardPictures, IAwardsAdapterChallenges, IAwardsAdapterEvents
{
    /// <summary>
    /// Serves both as the default medal in CreateAward and as the resource id by which
    /// ProvideCupSprite picks a preview instead of an icon.
    /// </summary>
    private const string Postcard = "postcard";

    /// <summary>
    /// Days is the number of completed days. The list mixes full months (29 in February 2024, a
    /// leap year), partial ones (18 of 31 in January 2024) and an empty one (November 2023).
    /// </summary>
    private static readonly (int Year, int Month, int Days)[] Cups =
        [(2024, 1, 18), (2024, 2, 29), (2024, 3, 31), (2024, 4, 30), (2024, 5, 12), (2023, 9, 30), (2023, 10, 31), (2023, 11, 0), (2023, 12, 31)];

    public event OnAwardsDcProgressChanged? OnProgressChanged;

    /// <summary>
    /// The interface demands this event, but it is never raised here, so the empty accessors simply
    /// drop the handlers. The two events below do the same.
    /// </summary>
    public event Action? OnContentUpdated { add { } remove { } }

    public event Action<AwardEvent>? OnEventAwardChanged { add { } remove { } }

    public event Action<List<AwardEvent>>? OnEventAwardsChanged { add { } remove { } }

    /// <summary>
    /// Builds new awards on each read, so pages don't share objects that the cabinet may change.
    /// The dates run from newest to oldest.
    /// </summary>
    public static IReadOnlyList<AwardEvent> Events =>
    [
        CreateAward(1, "event_lantern_title", 20240514, AwardFrameType.Gold), CreateAward(2, "um_slots_title", 20240506, medal: "medal-gold"),
        CreateAward(3, "event_lantern_title", 20240421, AwardFrameType.Silver), CreateAward(4, "um_slots_title", 20240408, medal: "medal-bronze"),
        CreateAward(5, "event_lantern_title", 20240317, AwardFrameType.Bronze), CreateAward(6, "um_slots_title", 20231230, medal: "medal-silver"),
        CreateAward(7, "um_slots_title", 20231203, medal: "medal-copper"), CreateAward(8, "event_lantern_title", 20231105, AwardFrameType.Wooden),
        CreateAward(9, "event_lantern_title", 20231002),
    ];

    public bool IsOffline { get; init; }

    /// <summary>Whether the pictures never finish loading.</summary>
    public bool IsSlow { get; init; }

    /// <summary>Creates a trophy cabinet with these awards.</summary>
    public AwardsManager CreateCabinet(ActiveOptions options)
    {
        var awards = new AwardsManager();
        var app = QuorAppControllerTws.Instance;
        // The last three arguments are all this object, once for each interface it implements. The
        // data provider stores nothing, so no state carries over from an earlier visit.
        awards.Init(new AwardsManagerSetup(new EmptyDataProvider(), new RuntimeJsonProvider(), app, new QuorUtils(), this, this, this),
            new AwardsManagerSettings { Options = options, ShowNewAwardsBadges = true, EnabledSwipes = true });
        return awards;
    }

    public void ProvideCupSprite(string cupQgasResourceID, Action<Texture>? callback, Action? onFailed = null, bool useAssetBundle = false)
    {
        // Offline is tested first and wins if both flags are set. Otherwise the callback runs
        // before this method returns, so callers get their picture at once.
        if (IsOffline) onFailed?.Invoke();
        else if (!IsSlow) callback?.Invoke(cupQgasResourceID == Postcard ? DemoPictures.Preview() : DemoPictures.DrawIcon(cupQgasResourceID));
    }

    public void CacheCupSprite(string cupQgasResourceID, bool useAssetBundle = false) { }

    /// <summary>
    /// Disposes the texture itself, so a caller must not draw it after handing it back.
    /// </summary>
    public void ReleaseCupSprite(Texture? sprite, bool useAssetBundle = false) => sprite?.Dispose();

    public void ReadyToListen()
    {
        // Raises the event once for each month, nine times in all. Without a subscriber the call
        // does nothing, so handlers have to be attached before this runs.
        foreach (var (year, month, days) in Cups) OnProgressChanged?.Invoke(year, month, days);
    }

    /// <summary>
    /// Only the month counts: March of any year gives "cup-03".
    /// </summary>
    public string GetCupAssetIdForMonth(DateTime date) => $"cup-{date.Month:00}";

    public bool OpenCalendar(int year, int month) => false;

    public bool UseAssetBundlesForCupsImage() => false;

    /// <summary>
    /// The Migrate methods are implemented explicitly because both interfaces declare one with the
    /// same name and different return types. Null here means that no challenge progress is handed
    /// over this way.
    /// </summary>
    IReadOnlyList<(int Year, int Month, int CompletedDays)>? IAwardsAdapterChallenges.Migrate() => null;

    IReadOnlyList<AwardEvent>? IAwardsAdapterEvents.Migrate() => events;

    IReadOnlyList<(string Id, AwardEventType Type, string ResourceId)>? IAwardsAdapterEvents.MigrateLocalAwards() => null;

    /// <summary>
    /// The day is written as year, month and day digits, and the multiplication appends six zeros:
    /// 20240514 becomes 20240514000000. That exceeds an int, hence the long. An award without its
    /// own medal becomes a postcard.
    /// </summary>
    private static AwardEvent CreateAward(int id, string title, long day, AwardFrameType frame = AwardFrameType.None, string medal = Postcard) => new()
    {
        id = id.ToString(),
        localization_key = title,
        award_type = AwardType.Event,
        state = AwardState.Accepted,
        received_timestamp = day * 1_000_000,
        EventType = AwardEventType.Tournaments,
        resource_id = medal,
        IsPostcard = medal == Postcard,
        FrameType = frame,
    };

    /// <summary>Stores nothing, so that the page always starts in the same state.</summary>
    private sealed class EmptyDataProvider : IDataProvider
    {
        public void SetValue<T>(string key, T value) { }

        /// <summary>
        /// Hands back the caller's default for each key, in line with HasKey, which denies that any
        /// key exists.
        /// </summary>
        public T GetValue<T>(string key, T defaultValue) => defaultValue;

        public void Delete<T>(string key) { }

        public void DeleteAll() { }

        public bool HasKey<T>(string key) => false;

        public void ForceSave() { }
    }
}
