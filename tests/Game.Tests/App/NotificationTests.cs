using System.Text.Json.Nodes;

namespace Twinsight.Game.Tests;

/// <summary>What a player is told who has left the window.</summary>
public sealed class NotificationTests : IDisposable
{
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
    public void Leaving_writes_the_plan_and_coming_back_empties_it()
    {
        GoTo("12:00");
        _stage.Game.App.SetFocus(false);
        Assert.Contains("FireTime", Plan());
        _stage.Game.App.SetFocus(true);
        Assert.Equal("[]", Plan());

        // In the evening of this day it is too late for what would disturb the night.
        GoTo("21:30");
        var manager = _stage.Get<LocalNotificationManager>();
        manager.NotificationsRequest += () => manager.AddNotifications(NotificationSource.LiveOps, [At("22:30"), At("21:40")]);
        _stage.Game.App.SetFocus(false);
        Assert.DoesNotContain("at 22:30", Plan());
        Assert.Contains("at 21:40", Plan());

        string Plan() => _stage.Game.App.Preferences.GetText("device.notifications");
    }

    [Theory]
    [InlineData("08:30")]
    [InlineData("12:00")]
    [InlineData("20:00")]
    [InlineData("23:00")]
    public void The_game_s_own_notices_find_room_beside_those_of_its_features(string time)
    {
        GoTo(time);
        _stage.Game.App.SetFocus(false);
        var plan = JsonNode.Parse(_stage.Game.App.Preferences.GetText("device.notifications"))!.AsArray(); // the game has written it just now
        // An invitation to the daily challenge, one of several texts for the next day, and one for later.
        Assert.Equal(3, plan.Select(static notice => notice!["Title"]!.GetValue<string>()).Distinct().Count());
    }

    /// <summary>They take turns, so a player reads all of them.</summary>
    [Fact]
    public void No_notice_has_the_words_of_another()
    {
        var texts = _stage.Get<LocalizationController>();
        var words = _stage.Settings.Notifications.Notifications.SelectMany(static notice => notice.Words)
            .SelectMany(static words => new[] { words.Title, words.Message }).Select(key => texts.GetValueByKey(key)).ToList();
        Assert.Equal(words.Distinct(), words);
    }

    [Fact]
    public void Features_choose_their_time_first_and_only_live_events_share_it()
    {
        GoTo("11:55");
        var manager = Start(new LocalNotification(1, NotificationType.Hint, 7, NotificationMessageSortWay.Random) { Words = [Words] });
        manager.AddNotifications(NotificationSource.DailyChallenge, [At("19:02"), At("19:07"), At("19:11"), At("08:15:20")]);
        manager.AddNotifications(NotificationSource.LiveOps, [At("15:00"), At("14:59")]);
        manager.AddNotifications(NotificationSource.TodaysGoals, [At("14:55"), At("19:20")]);
        manager.ManualInitialize();
        Assert.Equal(["at 15:00 15:00:00", "at 14:59 14:59:00", "at 19:20 19:20:00", "at 19:02 19:02:00", "at 08:15:20 18:58:20"], _provider.Plan);
    }

    [Theory]
    [InlineData("12:00", 5, false, "17:00:00")]
    [InlineData("23:30", 24, false, "")]
    [InlineData("23:30", 24, true, "18:58:00")]
    [InlineData("21:00", 1, false, "")]
    [InlineData("09:00", 1, false, "10:00:00")]
    public void The_night_is_quiet(string now, int hours, bool waits, string time)
    {
        GoTo(now);
        Start(new LocalNotification(1, NotificationType.EveryDay, hours, NotificationMessageSortWay.Random) { IsDelayed = waits, Words = [Words] })
            .ManualInitialize();
        Assert.Equal(time, string.Join(' ', _provider.Plan.Select(notice => notice.Split(' ')[1])));
    }

    [Fact]
    public void Texts_take_turns_when_the_player_has_seen_the_last_one()
    {
        // The game's own notices take turns too, and all share the time of the last one.
        _stage.Settings = _stage.Settings with { Notifications = new() { Notifications = [] } };
        _stage.Start();
        _stage.Game.App.Preferences.Delete("LastNotificationTime.Save");
        var texts = new List<int>();
        Start(new LocalNotification(1, NotificationType.EveryDay, 24, NotificationMessageSortWay.Seriatim) { Words = [Words, Words, Words] })
            .ManualInitialize();
        foreach (int hours in new[] { 0, 1, 24, 24, 24 })
        {
            _stage.Game.Shift += TimeSpan.FromHours(hours);
            _stage.Game.App.SetFocus(false);
            _stage.Game.App.SetFocus(true);
            texts.Add(_stage.Game.App.Preferences.GetInt("EveryDay1_24"));
        }
        Assert.Equal([0, 0, 1, 2, 0], texts);
    }

    /// <summary>A notice that says when it is wanted.</summary>
    private static FeatureNotification At(string time) => new(0, "at " + time, "", DateHelper.Now.Date + TimeSpan.Parse(time));

    /// <summary>Moves on to a time of the next day.</summary>
    private void GoTo(string time) => _stage.Game.Shift += DateHelper.Now.Date.AddDays(1) + TimeSpan.Parse(time) - DateHelper.Now;

    private LocalNotificationManager Start(params LocalNotification[] notifications) => new(
        new NotificationSettings { Notifications = notifications }, _provider, _stage.Get<LocalizationHelper>(), _stage.Get<DevicePrefsService>(),
        _stage.Get<QuorvaneUtils>());

    private sealed class Provider : ILocalNotificationProvider
    {
        public List<string> Plan { get; } = [];

        public void CancelAllLocalNotifications() => Plan.Clear();

        public void ScheduleNotification(string title, string body, DateTime time, uint id, string? largeIcon = null) => Plan.Add($"{title} {time:HH:mm:ss}");

        public void Initialize() { }
    }
}
