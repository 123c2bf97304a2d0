/*
 * Checks when the game plans notifications, which ones it drops or moves, and in which order their
 * texts come. Some tests use the game's own manager and read the plan it writes to the preferences
 * when the window loses focus. The others build a second manager with Start, which hands its plan
 * to the recording Provider. Both kinds depend on the shifted clock, so GoTo has to run before At
 * or ManualInitialize computes a time.
 */
using System.Text.Json.Nodes;

namespace Twinsight.Game.Tests;

/// <summary>Tests the notifications for players who have left the window.</summary>
public sealed class NotificationTests : IDisposable
{
    /// <summary>
    /// Used as title and message of the test notifications. One test splits the recorded plan at
    /// spaces, so the title shown for this key must be a single word.
    /// </summary>
    private static readonly NotificationWords Words = new("common_ok", "common_ok");

    private readonly GameStage _stage = new();
    private readonly Provider _provider = new();

    public NotificationTests()
    {
        _stage.Start();
        _stage.Start();
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Leaving_the_window_plans_notifications_and_coming_back_cancels_them()
    {
        GoTo("12:00");
        _stage.Game.App.SetFocus(false);
        Assert.Contains("FireTime", Plan());
        _stage.Game.App.SetFocus(true);
        Assert.Equal("[]", Plan());

        // Notifications for the night are moved to the early evening. That is over at 21:30, so the one for 22:30 is dropped.
        GoTo("21:30");
        // This is the game's own manager. The handler must be attached before the focus is lost,
        // because the plan is written at that moment.
        var notifications = _stage.Get<LocalNotificationManager>();
        notifications.NotificationsRequest += () => notifications.AddNotifications(NotificationSource.LiveOps, [At("22:30"), At("21:40")]);
        _stage.Game.App.SetFocus(false);
        Assert.DoesNotContain("at 22:30", Plan());
        Assert.Contains("at 21:40", Plan());

        // Reads the preference anew on each call, so a test sees the current plan. A cancelled
        // plan is an empty JSON array and not a missing value.
        string Plan() => _stage.Game.App.Preferences.GetText("device.notifications");
    }

    [Theory]
    [InlineData("08:30")]
    [InlineData("12:00")]
    [InlineData("20:00")]
    [InlineData("23:00")]
    public void The_game_still_plans_its_own_notifications_beside_those_of_the_features(string time)
    {
        GoTo(time);
        _stage.Game.App.SetFocus(false);
        var plan = JsonNode.Parse(_stage.Game.App.Preferences.GetText("device.notifications"))!.AsArray(); // the game has just written it
        // One for the daily challenge, one of several texts for the next day, and one for a later day.
        Assert.Equal(3, plan.Select(static notice => notice!["Title"]!.GetValue<string>()).Distinct().Count());
    }

    /// <summary>The texts take turns, so a player sees all of them.</summary>
    [Fact]
    public void All_notification_texts_are_different()
    {
        var texts = _stage.Get<LocalizationController>();
        var words = _stage.Settings.Notifications.Notifications.SelectMany(static notice => notice.Words)
            .SelectMany(static words => new[] { words.Title, words.Message }).Select(key => texts.GetValueByKey(key)).ToList();
        // Distinct keeps the first of equal values in their order, so the lists match only if
        // nothing repeats. Titles and messages are in one list, so a title that equals some
        // message fails as well.
        Assert.Equal(words.Distinct(), words);
    }

    [Fact]
    public void Only_live_events_may_have_notifications_close_together()
    {
        GoTo("11:55");
        // The hint would be due seven hours after 11:55, at 18:55, and the expected plan has no
        // entry at that time.
        var notifications = Start(new LocalNotification(1, NotificationType.Hint, 7, NotificationMessageSortWay.Random) { Words = [Words] });
        notifications.AddNotifications(NotificationSource.DailyChallenge, [At("19:02"), At("19:07"), At("19:11"), At("08:15:20")]);
        notifications.AddNotifications(NotificationSource.LiveOps, [At("15:00"), At("14:59")]);
        notifications.AddNotifications(NotificationSource.TodaysGoals, [At("14:55"), At("19:20")]);
        notifications.ManualInitialize();
        // The order is that of the sources, with live events first, then the goals, then the daily
        // challenge, whatever the order of the calls above. The two live events stay although they
        // are one minute apart, while 14:55 gives way to them. Of the daily ones, 19:07 and 19:11
        // are dropped for being close to 19:02 and 19:20. The title "at 08:15:20" with the time
        // 18:58:20 shows that the entry was moved to the evening.
        Assert.Equal(["at 15:00 15:00:00", "at 14:59 14:59:00", "at 19:20 19:20:00", "at 19:02 19:02:00", "at 08:15:20 18:58:20"], _provider.Plan);
    }

    [Theory]
    [InlineData("12:00", 5, false, "17:00:00")]
    [InlineData("23:30", 24, false, "")]
    [InlineData("23:30", 24, true, "18:58:00")]
    [InlineData("21:00", 1, false, "")]
    [InlineData("09:00", 1, false, "10:00:00")]
    public void No_notification_comes_at_night(string now, int hours, bool waits, string time)
    {
        // The due time is now plus the hours. From 12:00, five hours give 17:00, which is kept.
        // From 23:30, 24 hours give 23:30 again, which is dropped, or moved to 18:58 if the
        // notification can be delayed. From 21:00, one hour gives 22:00, which is already night.
        GoTo(now);
        Start(new LocalNotification(1, NotificationType.EveryDay, hours, NotificationMessageSortWay.Random) { CanBeDelayed = waits, Words = [Words] })
            .ManualInitialize();
        // Takes the time behind the title of each entry. An empty plan gives an empty string,
        // which is what the dropped cases expect.
        Assert.Equal(time, string.Join(' ', _provider.Plan.Select(notice => notice.Split(' ')[1])));
    }

    [Fact]
    public void The_next_text_comes_only_after_the_last_one_was_shown()
    {
        // The game's own notifications would change the time of the last one, which all notifications share.
        _stage.Settings = _stage.Settings with { Notifications = new() { Notifications = [] } };
        _stage.Start();
        // Deleted after the start, so that a time saved during it cannot affect the first text.
        _stage.Game.App.Preferences.Delete("LastNotificationTime.Save");
        var texts = new List<int>();
        Start(new LocalNotification(1, NotificationType.EveryDay, 24, NotificationMessageSortWay.Seriatim) { Words = [Words, Words, Words] })
            .ManualInitialize();
        // The first plan is due after 24 hours. At 0 and 1 hours it has not come yet, so the index
        // stays 0. Each further step of 24 hours passes the due time of the plan made just before,
        // which gives 1, then 2, then 0 again after the third text.
        foreach (int hours in new[] { 0, 1, 24, 24, 24 })
        {
            _stage.Game.TimeShift += TimeSpan.FromHours(hours);
            _stage.Game.App.SetFocus(false);
            _stage.Game.App.SetFocus(true);
            texts.Add(_stage.Game.App.Preferences.GetInt("EveryDay1_24"));
        }
        Assert.Equal([0, 0, 1, 2, 0], texts);
    }

    /// <summary>Returns a notification for a time of this day.</summary>
    private static FeatureNotification At(string time) => new(0, "at " + time, "", DateHelper.Now.Date + TimeSpan.Parse(time));

    /// <summary>Moves the clock to a time of the next day.</summary>
    private void GoTo(string time) => _stage.Game.TimeShift += DateHelper.Now.Date.AddDays(1) + TimeSpan.Parse(time) - DateHelper.Now;

    /// <summary>
    /// Uses the stage's real texts and preferences but its own settings and the recording provider,
    /// so the result shares saved values with the game's own manager.
    /// </summary>
    private LocalNotificationManager Start(params LocalNotification[] notifications) => new(
        new NotificationSettings { Notifications = notifications }, _provider, _stage.Get<LocalizationHelper>(), _stage.Get<DevicePrefsService>(),
        _stage.Get<QuorvaneUtils>());

    /// <summary>
    /// Records the plan instead of showing anything. Cancelling clears the list, so it holds just
    /// what was scheduled since the last cancel.
    /// </summary>
    private sealed class Provider : ILocalNotificationProvider
    {
        public List<string> Plan { get; } = [];

        public void CancelAllLocalNotifications() => Plan.Clear();

        /// <summary>
        /// Keeps the title and the time of day. The date is left out, so a test cannot tell today
        /// from tomorrow here.
        /// </summary>
        public void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null) => Plan.Add($"{title} {time:HH:mm:ss}");

        public void Initialize() { }
    }
}
