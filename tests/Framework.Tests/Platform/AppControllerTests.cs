/*
 * Plays the life of the app controller: consent, sessions, deletion of user data, install date and
 * privacy notices. Start creates a controller and records its consent, session and application
 * events in _told, and Panels stands for the player's choices. Game.Step lets queued events
 * arrive, Game.TimeShift moves the clock without running frames, and Restart begins a new run with
 * the stored preferences. Only one controller can exist at a time, so a test calls Restart before
 * it starts another one.
 */
namespace Twinsight.Framework.Tests.Platform;

public sealed class AppControllerTests : DeviceTest
{
    private readonly List<string> _told = [];

    [Fact]
    public void The_first_start_asks_for_consent_until_the_player_accepts()
    {
        var app = Start();
        // The page is open as soon as Initialize returns. Until the player chooses, frames pass
        // without any event.
        Assert.Equal([PanelPage.Consent], Panels.Pages);
        Game.Step(5);
        Assert.Empty(_told);

        Panels.Choose(PanelChoice.Refuse);
        Game.Step(3);
        // A refusal is reported but starts no session, and the player can still accept afterwards.
        Assert.Equal(["consent False"], _told);
        Assert.False(app.IsConsentAccepted());

        Panels.Choose(PanelChoice.Accept);
        Game.Step(3);
        Assert.Equal(["consent False", "consent True", "started"], _told);
        var (quid, session) = (app.Quid, app.SessionNumber);

        // Consent and user id survive the restart, so no page is shown and the session starts by
        // itself with the next number.
        Restart();
        app = Start();
        Game.Step(3);
        Assert.Empty(Panels.Pages);
        Assert.Equal(["consent True", "started"], _told);
        Assert.Equal(quid, app.Quid);
        Assert.Equal(session + 1, app.SessionNumber);
        Assert.Equal("", app.AdvertisingId);
    }

    [Fact]
    public void A_short_absence_continues_the_session_and_a_long_one_starts_a_new_session()
    {
        Start();
        Panels.Choose(PanelChoice.Accept);
        Game.Step(3);
        _told.Clear();

        // No frames run in the background, so the events must arrive at once.
        Game.App.SetFocus(false);
        Assert.Equal(["background", "may_stop"], _told);
        Game.TimeShift += TimeSpan.FromMinutes(5);
        Game.App.SetFocus(true);
        Game.Step(3);
        // Entries 0 and 1 are the events of leaving, so the slice begins with the return. After
        // five minutes the old session goes on as "merged".
        Assert.Equal(["foreground", "merged"], _told[2..]);

        Game.App.SetFocus(false);
        Game.TimeShift += TimeSpan.FromHours(2);
        Game.App.SetFocus(true);
        Game.Step(3);
        // The second leaving added entries 4 and 5. The old session is reported as stopped only on
        // the return, before the new one starts.
        Assert.Equal(["stopped", "foreground", "started"], _told[6..]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_night_in_which_the_computer_sleeps_is_a_long_absence(bool hasLockScreen)
    {
        Start();
        Panels.Choose(PanelChoice.Accept);
        Game.Step(3);
        _told.Clear();

        // The clock jumps eight hours while the game still has the focus, as no event announces
        // the sleep.
        Game.TimeShift += TimeSpan.FromHours(8);
        if (hasLockScreen)
        {
            // It takes the focus only after the sleep.
            Game.App.SetFocus(false);
            // The focus is lost for only 20 seconds, which would be a short absence. The eight
            // hours before it must still count, although no frame has run in between.
            Game.TimeShift += TimeSpan.FromSeconds(20);
            Game.App.SetFocus(true);
        }
        Game.Step(3);
        Assert.Single(_told, "started");
    }

    /// <summary>
    /// Enum parsing in .NET would accept "1" and the list with a comma, and "Foreground" too if it
    /// ignored case. Only the exact name of a state may pass.
    /// </summary>
    [Theory]
    [InlineData("Foreground")]
    [InlineData("1")]
    [InlineData("background,foreground")]
    [InlineData("")]
    public void Misspelled_application_states_are_ignored(string state)
    {
        Start();
        NativeModules.Current.Send("ELApplicationStateChanged", $$"""{"state":"{{state}}"}""");
        // Here the state is valid but the name of the message is a number, which must not be taken
        // for a message either.
        NativeModules.Current.Send("1", """{"state":"foreground"}""");
        Game.Step(3);
        Assert.Empty(_told);
    }

    [Fact]
    public void User_data_is_deleted_when_all_listeners_have_finished_or_at_once_without_listeners()
    {
        var app = Start();
        Panels.Choose(PanelChoice.Accept);
        QuorvaneAnalytics.Create("event").Send();
        Assert.NotEmpty(ReadLog("events"));

        var finish = new List<Action>();
        // The same listener is added twice, so two finish callbacks arrive. The game may quit only
        // after both have been called.
        app.RemoveUserData += finish.Add;
        app.RemoveUserData += finish.Add;
        app.ShowPrivacyRights();
        Panels.Choose(PanelChoice.DeleteData);
        Game.Step(3);
        Assert.Equal(2, finish.Count);
        finish[0]();
        Game.Step(3);
        Assert.False(Game.App.IsQuitting);
        finish[1]();
        Game.Step(3);
        Assert.True(Game.App.IsQuitting);

        // This component writes "level" while the game quits, after the data was deleted. The
        // value must not be found after the restart.
        new Node("Level").Add(new SavesLate());
        Restart();
        Assert.Empty(ReadLog("events"));
        Assert.False(Game.App.Preferences.Has("level"));
        // The new controller has no RemoveUserData listeners, so nothing has to be waited for.
        Start().ShowPrivacyRights();
        Panels.Choose(PanelChoice.DeleteData);
        Game.Step(3);
        Assert.True(Game.App.IsQuitting);
    }

    [Fact]
    public void The_install_date_stays_the_date_of_the_first_start()
    {
        var installed = Start().InstallDate;
        Assert.Equal(Game.App.Clock.UtcNow, installed, TimeSpan.FromMinutes(1));
        Restart();
        // A newly written file in the game's folder must not move the install date.
        File.WriteAllText(Path.Combine(Game.App.Files.Folder, "progress.dat"), "3");
        Assert.Equal(installed, Start().InstallDate);

        // The stored date is in the future, because the clock was wrong at the first start.
        Game.App.Preferences.SetText("device.installed", $"{new DateTimeOffset(installed.AddDays(100)).ToUnixTimeMilliseconds()}");
        Restart();
        // A stored date 100 days ahead can't be true, so the current time is used instead.
        Assert.Equal(Game.App.Clock.UtcNow, Start().InstallDate, TimeSpan.FromMinutes(1));
    }

    [Fact]
    public void Only_one_app_controller_can_exist()
    {
        var app = new QuorAppController();
        // The constructor alone registers the instance, without Initialize, so even creating a
        // second controller throws.
        Assert.Same(app, QuorAppController.ExistingInstance);
        Assert.Equal(typeof(QuorAppController), Assert.Throws<QuorMultipleControllerException>(() => new QuorAppController()).InstanceType);
    }

    /// <summary>
    /// IsAgeRestrictedUser is asked in 4.2.2 but neither just before nor just after it. The
    /// deletion subscription exists from 4.2.2 on, and 4.17 adds the privacy preferences and
    /// IsEuRegion.
    /// </summary>
    [Theory]
    [InlineData("4.2.2", "SubscribeOnDeleteUserData IsAgeRestrictedUser")]
    [InlineData("4.2.3", "SubscribeOnDeleteUserData")]
    [InlineData("4.2.1", "")]
    [InlineData("4.16.9", "SubscribeOnDeleteUserData")]
    [InlineData("4.17", "SubscribeOnDeleteUserData ShowPrivacyPreferences IsEuRegion")]
    public void Each_version_of_the_consent_module_gets_only_the_calls_that_it_supports(string version, string asked)
    {
        var calls = new List<string>();
        var consent = new NativeModule();
        consent.AddAction("ConsentInit", () => { });
        consent.AddAction("SubscribeOnConsentChanges", () => { });
        consent.AddAction("SubscribeOnEPrivacyChange", () => { });
        consent.AddAction("SubscribeOnDeleteUserData", () => calls.Add("SubscribeOnDeleteUserData"));
        consent.AddAction("ShowPrivacyPreferences", () => calls.Add("ShowPrivacyPreferences"));
        foreach (var question in new[] { "IsEuRegion", "IsAgeRestrictedUser" })
            consent.AddFunction(question, () =>
            {
                calls.Add(question);
                return true;
            });
        var lifecycle = new NativeModule();
        lifecycle.AddAction("LifecycleInit", () => { });
        InstallOther(version, (AndroidModule.Consent, consent), (AndroidModule.Lifecycle, lifecycle));

        var app = Start();
        app.ShowPrivacyPreferences();
        // A question that the version doesn't support isn't passed on and is answered with false,
        // while GetRegion throws for all the versions listed here.
        Assert.Equal(asked.Contains("IsEuRegion"), app.IsEuRegion());
        Assert.Equal(asked.Contains("IsAgeRestrictedUser"), app.IsAgeRestrictedUser());
        Assert.Equal(asked, string.Join(' ', calls));
        Assert.Throws<NotSupportedException>(() => app.GetRegion());
    }

    /// <summary>
    /// The settings 0 and 1 select the kind of notice, and an unknown number such as 5 means that
    /// none is due. A message from the module is read in the same way.
    /// </summary>
    [Theory]
    [InlineData(0, EPrivacyState.Notification)]
    [InlineData(1, EPrivacyState.Popup)]
    [InlineData(5, EPrivacyState.None)]
    public void A_privacy_notice_is_pending_until_it_is_accepted(int setting, EPrivacyState due)
    {
        Restart(new PlatformSettings { EPrivacy = setting, Region = 3 });
        var app = Start();
        Assert.Equal(QuorRegion.Other, app.GetRegion());
        Assert.Equal(due, app.EPrivacy.IsEPrivacyNeedToShow());
        app.EPrivacy.AcceptClick();
        Assert.Equal(EPrivacyState.None, app.EPrivacy.IsEPrivacyNeedToShow());

        var changes = new List<EPrivacyState>();
        app.EPrivacy.PrivacyPendingChange += changes.Add;
        QuorDispatcherAndroid.OnMessage("EPrivacyPendingChange", $$"""{"needToShow":{{setting}},"frequency":1}""");
        Assert.Equal([due], changes);
    }

    /// <summary>Saves a value when the program loses focus, which also happens when it quits.</summary>
    private sealed class SavesLate : Component
    {
        protected override void OnFocus(bool focused) => App.Current.Preferences.SetInt("level", 3);
    }

    private QuorAppController Start()
    {
        _told.Clear();
        var app = new QuorAppController();
        app.ConsentAccepted += accepted =>
        {
            _told.Add($"consent {accepted}");
            // The game subscribes to session events only after the consent.
            if (accepted && _told.Count(t => t == "consent True") == 1) app.SessionStateChanged += state => _told.Add(state.ToString());
        };
        app.AppStateChanged += state => _told.Add(state.ToString());
        // The listeners are added before this call so that events raised while initializing are
        // recorded too.
        app.Initialize();
        return app;
    }
}
