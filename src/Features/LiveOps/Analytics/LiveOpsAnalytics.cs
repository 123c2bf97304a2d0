using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Sends the analytics events of the live events. The reports depend on the names and the order of all parameters.</summary>
/// <remarks><see cref="EventStatistics"/> remembers the reported states, and reports the missing ones when the server no longer offers an event.</remarks>
public static partial class LiveOpsAnalytics
{
    private const long Mebibyte = 1024 * 1024;

    private static readonly InitState[] Steps =
    [
        InitState.download_banner, InitState.download_packs, InitState.pass_conditions, InitState.validate_banner,
        InitState.validate_res, InitState.validate_local, InitState.validate_levels, InitState.no_active_event,
    ];

    private static readonly PerApp<LevelStart> Last = new();

    /// <summary>Returns the missing steps before an event can start, separated by commas.</summary>
    public static string MissingSteps(InitState state) => string.Join(',', Steps.Where(step => (state & step) != step));

    public static void LiveOpsStarted(LiveOpsEvent ev)
    {
        Create(Events.liveops_start, ev).AddParam("type", ev.EventType).AddParam("segment_id", ev.SegmentId).Send();
        EventStatistics.Current?.OnStarted(ev);
    }

    /// <summary>Reports one of the player's first steps in an event; see <see cref="OnBoardingStep"/>.</summary>
    public static void LiveOpsOnBoarding(LiveOpsEvent ev, string step) => Create(Events.liveops_onboarding, ev)
        .AddParam("step", step).AddParam("total_steps", OnBoardingStep.TotalSteps).AddOptionalParam("segment_id", ev.SegmentId != -1, ev.SegmentId).Send();

    public static void LiveOpsLevelStart(LiveOpsEvent ev, LiveOpsLevel? level, string levelId, int stage)
    {
        var start = Last.Value = new LevelStart(levelId, level?.LevelNum ?? -1);
        Create(Events.liveops_level_start, ev)
            .AddParam("level_num", start.Number).AddParam("level_id", NameOf(levelId, stage)).AddParam("difficulty_level", level?.Difficulty ?? -1)
            .AddParam("segment_id", ev.SegmentId).AddParam("loc", LocationOf(ev, level)).Send();
    }

    /// <param name="boosters">How often each booster was used, as JSON.</param>
    public static void LiveOpsLevelFinish(LiveOpsEvent ev, LiveOpsLevel? level, string levelId, int stage, int time1S, string boosters) =>
        CreateLevelEnd(Events.liveops_level_finish, ev, level, levelId, stage, time1S)
            .AddParam("loc", LocationOf(ev, level)).AddParam("boosters", boosters).AddParam("segment_id", ev.SegmentId).Send();

    public static void LiveOpsLevelLose(LiveOpsEvent ev, LiveOpsLevel? level, string levelId, int stage, int time1S) =>
        CreateLevelEnd(Events.liveops_level_lose, ev, level, levelId, stage, time1S).AddParam("segment_id", ev.SegmentId).Send();

    public static void LiveopsPopupOpen(LiveOpsEvent ev, PopupType type, OpenPlacement placement) =>
        Create(Events.liveops_popup_open, ev).AddParam("type", type).AddParam("placement", placement).AddParam("segment_id", ev.SegmentId).Send();

    public static void LiveopsPopupClose(LiveOpsEvent ev, PopupType type, CloseAction action) =>
        Create(Events.liveops_popup_close, ev).AddParam("type", type).AddParam("action", action).AddParam("segment_id", ev.SegmentId).Send();

    public static void LiveopsFinish(LiveOpsEvent ev, FinishReason reason) => LiveopsFinish(ev.Config, ev.Progress, reason);

    /// <summary>Reports the end of an event for which no <see cref="LiveOpsEvent"/> was created.</summary>
    public static void LiveopsFinish(LiveOpsEventConfig config, LiveOpsEventProgress progress, FinishReason reason) => Create(Events.liveops_finish, config)
        .AddParam("type", config.seasonal_type).AddParam("reason", reason).AddParam("stage", progress.EventStage)
        .AddParam("segment_id", progress.Segment).Send();

    /// <param name="uid">The event's id; -1 for the list of events.</param>
    public static void LiveOpsDownloadError(string analyticsId, int uid, FailReason reason, float time1s, string message) =>
        Create(Events.liveops_download_error, analyticsId, uid).AddParam("reason", reason).AddParam("time_1s", time1s).AddParam("message", message).Send();

    /// <summary>Reports why a download failed, unless the player is only offline.</summary>
    /// <param name="eventUid">The event's id; -1 for the list of events.</param>
    internal static void OnFallback(IFallbackData failure, string eventId, int eventUid)
    {
        switch (failure)
        {
            case StorageFallbackData storage:
                Report(FailReason.disk_space, (storage.AvailableSpace / Mebibyte).ToString(CultureInfo.InvariantCulture), 0);
                break;
            case ServerFallbackData server:
                Report(eventUid == -1 ? FailReason.config_error : FailReason.server, $"{server.ServerCode} {server.Message}", server.Time1s);
                break;
            case PackageFallbackData pack:
                Report(FailReason.server, $"{pack.Id} {pack.Failure.ServerCode} {pack.Failure.Message}", pack.Failure.Time1s);
                break;
            case ExceptionFallbackData exception when eventUid == -1:
                Report(FailReason.config_error, exception.Exception?.Message ?? "", 0);
                break;
        }

        void Report(FailReason reason, string message, float seconds) => LiveOpsDownloadError(eventId, eventUid, reason, seconds, message);
    }

    /// <param name="diskSpace">The free disk space in bytes.</param>
    public static void LiveOpsDownloadSuccess(EventToDownload ev, long diskSpace) => Create(Events.liveops_download_success, ev.AnalyticsId, ev.Id)
        .AddParam("time_1s", LiveOpsTimeManager.GetTime1s(ev.StartDownloadTime ?? LiveOpsTimeManager.Now)).AddParam("disk_space", diskSpace / Mebibyte).Send();

    /// <inheritdoc cref="LiveOpsDownloadSuccess"/>
    public static void LiveOpsPackageDownloadSuccess(EventToDownload ev, PackageData pack, string url, long diskSpace) =>
        Create(Events.liveops_package_download_success, ev.AnalyticsId, ev.Id)
            .AddParam("time_1s", LiveOpsTimeManager.GetTime1s(pack.StartDownloadTime)).AddParam("disk_space", diskSpace / Mebibyte).AddParam("url", url)
            .AddParam("category", CategoryOf(pack.ResourceType)).AddParam("update", pack.IsUpdate).Send();

    /// <summary>Reports a finished stage. Must be called before the event moves on to the next stage.</summary>
    public static void LiveOpsStageFinish(LiveOpsEvent ev) =>
        Create(Events.liveops_stage_finish, ev).AddParam("stage", ev.Progress.EventStage + 1).AddParam("segment_id", ev.SegmentId).Send();

    public static void LiveOpsState(LiveOpsEvent ev, AnalyticsEventState state, string message = "") =>
        LiveOpsState(ev.AnalyticsId, ev.Id, ev.SegmentId, state, message);

    /// <summary>Reports the state of an event.</summary>
    public static void LiveOpsState(string analyticsId, int uid, int segment, AnalyticsEventState state, string message = "")
    {
        EventStatistics.Current?.RecordState(analyticsId, uid, segment, state);
        SendState(analyticsId, uid, segment, state, message);
    }

    /// <param name="isReady">Whether the event can be opened; false while its packs are being downloaded.</param>
    public static void LiveOpsShowBanner(LiveOpsEvent ev, bool isReady) => Create(Events.liveops_show_banner, ev)
        .AddParam("segment_id", ev.SegmentId).AddParam("state", isReady ? "ready" : "loading")
        .AddParam("type", LiveOpsContext.GetInstance<ILiveOpsAppStateSender>()?.GetBannerType() ?? "").Send();

    public static void LiveOpsShowLoading(LiveOpsEvent ev) => Create(Events.liveops_show_loading, ev).Send();

    public static void LiveopsValidationError(LiveOpsEventConfig config, FailReason reason, string? message) =>
        Create(Events.liveops_validation_error, config).AddParam("reason", (int)reason).AddParam("message", message).Send();

    /// <summary>Reports that the player gets another segment. Must be called before the segment changes.</summary>
    public static void LiveopsSegmentChanged(LiveOpsEvent ev) =>
        Create(Events.liveops_segment_changed, ev).AddParam("url", ev.Config.level_pack?.url).AddParam("segment_id", ev.SegmentId).Send();

    internal static void SendState(string analyticsId, int uid, int segment, AnalyticsEventState state, string message) =>
        Create(Events.liveops_state, analyticsId, uid)
            .AddParam("state", state.ToString()["state_".Length..]).AddParam("segment_id", segment)
            .AddOptionalParam("message", message.Length > 0, message).Send();

    private static QuorvaneAnalytics CreateLevelEnd(Events name, LiveOpsEvent ev, LiveOpsLevel? level, string levelId, int stage, int time1S) =>
        Create(name, ev)
        .AddParam("level_num", Last.Value is { } last && last.LevelId == levelId ? last.Number : level?.LevelNum ?? -1)
        .AddParam("level_id", NameOf(levelId, stage)).AddParam("difficulty_level", level?.Difficulty ?? -1).AddParam("time_1s", time1S);

    private static QuorvaneAnalytics Create(Events name, LiveOpsEvent ev) => Create(name, ev.AnalyticsId, ev.Id);

    private static QuorvaneAnalytics Create(Events name, LiveOpsEventConfig config) => Create(name, config.analytics_id ?? "", config.id);

    private static QuorvaneAnalytics Create(Events name, string analyticsId, int uid) =>
        QuorvaneAnalytics.Create(name).AddParam("id", analyticsId).AddParam("uid", uid).AddParam("module_ver", LiveOpsController.ModuleVersion);

    private static string NameOf(string levelId, int stage) => stage == -1 ? levelId : $"{levelId}_{stage}";

    private static string LocationOf(LiveOpsEvent ev, LiveOpsLevel? level)
    {
        var (x, y) = ev.GetLevelLocation(level);
        return $"{x},{y}";
    }

    private static string CategoryOf(LiveOpsResourceType resourceType) => resourceType switch
    {
        LiveOpsResourceType.ResourcePack => "resources",
        LiveOpsResourceType.CustomReward => "awards",
        LiveOpsResourceType.LevelsPack => "levels",
        LiveOpsResourceType.Localization => "localization",
        LiveOpsResourceType.Banner => "banner",
        _ => throw new ArgumentOutOfRangeException(nameof(resourceType), resourceType, "There is no analytics name for this type of pack."),
    };

    /// <summary>The last level that was started. Its number is used when the end of the level is reported.</summary>
    private sealed record LevelStart(string LevelId, int Number);
}
