using System.Globalization;

namespace Twinsight.Game;

// Events about downloads and coins, and events of the features.
public sealed partial class TwinsightAnalytics
{
    private const int MaxMessageLength = 127;

    /// <param name="count">The number of levels on the disk.</param>
    public void SendLevelOnDeviceEvent(int count) => CreateEvent("g_levels_on_device")
        .AddParam("level_num", count)
        .AddParam("content_id", dataService.GetString("last_downloaded_level"))
        .AddParam("mode", dataService.GetString("last_downloaded_level_mode"))
        .Send();

    public void SendLevelDownloadStarted(string contentId, string placement, string type) => CreateEvent("download_started")
        .AddParam("content_id", contentId)
        .AddParam("placement", placement.Length > 0 ? placement : StartSource)
        .AddParam("type", type)
        .Send();

    /// <param name="tasks">The number of levels being downloaded.</param>
    public void SendLevelDownloadFailed(string contentId, string contentVersion, int tasks, string type) => CreateEvent("download_failed")
        .AddParam("content_id", contentId)
        .AddParam("content_version", contentVersion)
        .AddParam("connection", StringHelper.GetNetworkString(App.Current.Http.Reachability))
        .AddParam("tasks", tasks)
        .AddParam("number", 1)
        .AddParam("type", type)
        .Send();

    /// <param name="time">The duration of the download in seconds.</param>
    public void SendLevelDownloadCompleted(string contentId, string contentVersion, float time, string type) => CreateEvent("download_completed")
        .AddParam("time_05s", time.ToString("0.0", CultureInfo.InvariantCulture))
        .AddParam("content_id", contentId)
        .AddParam("content_version", contentVersion)
        .AddParam("cdn_name", "")
        .AddParam("type", type)
        .Send();

    /// <param name="usedRewardedBooster">Whether the player doubled the coins with a rewarded video.</param>
    public void SendGotGameCurrencyEvent(int coinsGet, bool usedRewardedBooster, string reason) => CreateEvent("got_game_currency")
        .AddParam("coins_get", coinsGet)
        .AddParam("used_rewarded_booster", usedRewardedBooster ? 1 : 0)
        .AddParam("coins_volume", inventory.Count(ProductsHelper.Coins))
        .AddParam("reason", reason)
        .Send();

    /// <param name="isHint">True for a hint, false for a second chance.</param>
    public void SendSpentGameCurrencyEvent(int volume, bool isHint) => SendCurrencySpent(volume, isHint ? "hint" : "second_chance");

    public void SendSpentGameCurrencyForPremiumLevelEvent(int volume) => SendCurrencySpent(volume, "premium_level");

    /// <param name="date">The day whose level is being played.</param>
    /// <param name="completeCount">The number of levels won on that day.</param>
    /// <param name="cup">The number of completed days in that month.</param>
    public void SendDcGameStart(DateTime date, int completeCount, int cup, Level level)
    {
        var today = DateHelper.Now.Date;
        date = date.Date;
        int monthDif = Math.Max(0, (today.Year - date.Year) * 12 + today.Month - date.Month);
        float days = DateTime.DaysInMonth(date.Year, date.Month);
        bool isNew = eventsCounter.Get(Counters.Attempts, level, GameModeType.Daily) <= 1 && completeCount == 0;
        CreateEvent("dc_game_start")
            .AddParam("day", date == today ? "current" : "past")
            .AddParam("dayDif", Text(-(today - date).Days))
            // Any month with the same number counts as the current one, regardless of the year.
            .AddParam("month", date.Month == today.Month ? "current" : "past")
            .AddParam("monthDif", Text(monthDif))
            .AddParam("state", isNew ? "new" : completeCount > 2 ? "completed" : "inprogress")
            .AddParam("progress", Part(cup / days))
            .AddParam("available", Part(monthDif == 0 ? today.Day / days : 1))
            .Send();

        static string Part(float part) => MathF.Round(part, 2).ToString("n2", CultureInfo.InvariantCulture);
    }

    /// <summary>Reports that the level of Today's Goals can't be started.</summary>
    public void TdgNoContentEvent(string reason, bool isSilent) =>
        CreateEvent("tdg_no_content").AddParam("reason", reason).AddParam("is_silent", isSilent).Send();

    /// <summary>Reports an error in the game's data that didn't stop the game.</summary>
    public void GameDataError(string source, string reason, string objectName, string message, string module, string moduleVersion) =>
        CreateEvent("game_handled_exception")
        .AddParam("source", source)
        .AddParam("reason", reason)
        .AddParam("module", module)
        .AddOptionalParam("object", objectName.Length > 0, objectName)
        .AddOptionalParam("message", message.Length > 0, message[..Math.Min(message.Length, MaxMessageLength)])
        .AddOptionalParam("version", moduleVersion.Length > 0, moduleVersion)
        .Send();

    public void SendPaintpairWelcomePopupOpened() => CreateEvent("pictavo_new_mode_popup_opened").Send();

    public void SendPaintpairWelcomePopupClosed() => CreateEvent("pictavo_new_mode_popup_closed").Send();

    private void SendCurrencySpent(int volume, string type) => CreateEvent("spent_game_currency")
        .AddParam("volume", volume)
        .AddParam("type", type)
        .AddParam("coins_volume", inventory.Count(ProductsHelper.Coins))
        .Send();
}
