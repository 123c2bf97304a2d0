/*
 * Checks what the game sees of its device when it runs on a desktop, from the analytics log and
 * the settings file to notifications and support messages. A test acts through a controller such
 * as QuorUtils, or calls a module directly with QuorNativeAndroid.CallStatic. It then reads a log,
 * a return value or a message delivered through QuorDispatcherAndroid. Such messages can arrive
 * frames later, so tests step the game before they look. Text written to the settings or
 * preferences file counts only once PlatformSettings.Load or Restart has read it, so the write has
 * to come first.
 */
using System.Text.Json.Nodes;

namespace Twinsight.Framework.Tests.Platform;

public sealed class DeviceModuleTests : DeviceTest
{
    /// <summary>
    /// Create accepts an enum value as well as a string. The member's name becomes the event id in
    /// the log, so renaming it changes the first expected line.
    /// </summary>
    private enum Events { g_start_screen }

    /// <summary>
    /// Used as a parameter value, to show that an enum is written as its name in quotes, here
    /// "Default".
    /// </summary>
    private enum Mode { Default }

    [Fact]
    public void Analytics_events_are_written_to_a_file_in_a_fixed_format()
    {
        // Consent has to be given first, because events sent without it never reach the log.
        Accept();
        QuorvaneAnalytics.Create(Events.g_start_screen).Send();
        // Each parameter covers one formatting rule. The number 0.25 stays bare while the text
        // "0.25" keeps its quotes. The condition v > 1 is false for 1, so left_out is missing, and
        // the JSON of raw is inserted unquoted. AddParamWithValidation drops the quote, the
        // newline and the form feed, which leaves "ab".
        QuorvaneAnalytics.Create("level").AddParam("num", 5).AddParam("mode", Mode.Default).AddParam("is_silent", true)
            .AddParam("part", 0.25f).AddParam("text", "0.25").AddParam("said", "\"a\"\n\t\f\\").AddParam("none", (int?)null)
            .AddOptionalParam("left_out", v => v > 1, 1).AddJson("raw", "[1,2]").AddParamWithValidation("clean", "a\"\n\fb").Send();
        // Set after the first two events, so of the lines expected below only "map" carries the
        // group, as a second JSON object after its own parameters.
        QuorvaneAnalytics.SetCommonParam("group", "x");
        QuorvaneAnalytics.SendEvent("map", new Dictionary<string, object?> { ["a"] = 1e-5, ["b"] = null });
        // With withConsentParams the line holds nothing but the event id: neither "a" nor the
        // common group is written.
        QuorvaneAnalytics.Create("bare").AddParam("a", 1).Send(withConsentParams: true);
        Assert.Throws<ArgumentNullException>("key", () => QuorvaneAnalytics.Create("level").AddParam(null!, 1)); // passes null on purpose
        // Cuts each line after its first space, which removes the leading part that the test does
        // not compare. Trimming the last newline avoids an empty entry at the end.
        string[] lines = [.. ReadLog("events").TrimEnd('\n').Split('\n').Select(l => l[(l.IndexOf(' ') + 1)..])];
        // Newline and tab are expected as two-character escapes but the form feed as the raw
        // character, so the literal is joined from pieces around "\f".
        Assert.Equal(
        [
            "g_start_screen {}",
            """level {"num":5,"mode":"Default","is_silent":true,"part":0.25,"text":"0.25","said":"\"a\"\n\t""" + "\f" + """\\","none":"","raw":[1,2],"clean":"ab"}""",
            """map {"a":1e-05,"b":""} {"group":"x"}""",
            "bare",
        ], lines);
    }

    [Fact]
    public void An_analytics_event_can_be_described_as_readable_text()
    {
        // The header comes first, then one line per JSON member. Each part of a name gets a
        // capital letter, so level_num becomes Level_Num, while the value "default" is left as it
        // is.
        Assert.Equal(["SendEvent | EventId: level | Caller: Win | WithConsentParams: False", "Level_Num: 5", "Mode: default"],
            EventsLog.Describe("level", """{"level_num":5,"mode":"default"}""", "Win", false).Split(Environment.NewLine));
        // Parameters that cannot be parsed are left out and the header remains. Without the fourth
        // argument, the header has no WithConsentParams part either.
        Assert.Equal("SendEvent | EventId: level | Caller: Win", EventsLog.Describe("level", "{", "Win"));
    }

    [Fact]
    public void Analytics_events_are_written_only_with_consent()
    {
        // Sent before the player has answered. The event is dropped and not kept for later, since
        // accepting on the next line does not bring it into the log.
        QuorvaneAnalytics.Create("early").Send();
        var app = Accept();
        app.ShowPrivacyPreferences();
        Panels.Choose(PanelChoice.Refuse);
        QuorvaneAnalytics.Create("late").Send();
        // The flag does not get round a refusal: this event is dropped like the one before it.
        QuorvaneAnalytics.Create("late").Send(withConsentParams: true);
        Assert.Empty(ReadLog("events"));
    }

    [Fact]
    public void Groups_and_values_in_the_settings_file_override_the_defaults()
    {
        using var log = new LogLines();
        // Mixes valid and odd entries. The trailing comma is tolerated, and lives_count is known
        // inside Config but not at the top level. The misspelt coin_reward and the lower-case
        // hasads are unknown as well, which makes three log lines.
        WriteSettings("""{"AbGroups":{"ab_newcore":"ab_newcore_on"},"Config":{"lives_count":4,"coins_reward":null,"coin_reward":20,},"hasads":false,"lives_count":4}""");
        Restart(PlatformSettings.Load([new RemoteValue<int>("lives_count", 3, ""), new RemoteValue<int>("coins_reward", 17, "")]));
        // Splitting at single quotes puts quoted texts at odd positions, so index 3 is the second
        // quoted text of a line, the name of the unknown key.
        Assert.Equal(["coin_reward", "hasads", "lives_count"], log.All.Select(line => line.Split('\'')[3]));
        var messages = new List<(string Name, string Data)>();
        // Has to be registered before the two calls below, whose answers come as messages and not
        // as return values.
        QuorDispatcherAndroid.RegisterListener((message, data) => messages.Add((message, data)));
        QuorNativeAndroid.CallStatic(AndroidModule.Config, "ConfigInit");
        QuorNativeAndroid.CallStatic(AndroidModule.Ab, "AbTestInit");
        Game.Step(2);
        Assert.Equal(["EConfigReceived", "EABTestUpdated"], messages.Select(message => message.Name));
        // The remote values are JSON text inside the JSON message.
        var config = JsonNode.Parse((string?)JsonNode.Parse(messages[0].Data)?["config"] ?? "{}")?.AsObject() ?? [];
        // lives_count comes from the file, 4 instead of 3, while dc_diffcount is not in the file
        // and keeps its default of 7.
        Assert.Equal((4, 7), ((int?)config["lives_count"], (int?)config["dc_diffcount"]));
        // The file sets coins_reward to null, and a null must not be passed on to the game.
        Assert.DoesNotContain(config, parameter => parameter.Value == null);
        var groups = JsonNode.Parse(messages[1].Data);
        // Only ab_newcore is overridden; the group ab_diffcount2 is not in the file and keeps its
        // default.
        Assert.Equal(("ab_newcore_on", "ab_diffcount2_out"), ((string?)groups?["ab_newcore"], (string?)groups?["ab_diffcount2"]));
    }

    /// <summary>
    /// Without a store page, Config gets rate_us_enabled = 0. With one, the key is absent and the
    /// cast gives null, the second case. That text also starts with a byte order mark, which
    /// loading must accept. A null entry counts like a missing one.
    /// </summary>
    [Theory]
    [InlineData("{}", 0)]
    [InlineData("\ufeff{\"StorePage\":\"https://store.example/rate\"}", null)]
    [InlineData("""{"StorePage":null,"Config":null,"AbGroups":null}""", 0)]
    public void The_rating_popup_is_off_while_there_is_no_store_page(string text, int? isAsked)
    {
        WriteSettings(text);
        Assert.Equal(isAsked, (int?)PlatformSettings.Load([]).Config["rate_us_enabled"]);
    }

    /// <summary>
    /// The texts fail for different reasons: broken JSON, a value of the wrong type and a duplicate
    /// key. The whole file is then dropped, so the last case gives the default 7 and neither 4 nor
    /// 5, and one error is logged.
    /// </summary>
    [Theory]
    [InlineData("{")]
    [InlineData("""{"HasAds":"perhaps"}""")]
    [InlineData("""{"Config":{"dc_diffcount":4,"dc_diffcount":5}}""")]
    public void A_settings_file_that_cannot_be_read_is_ignored(string text)
    {
        WriteSettings(text);
        using var log = new LogLines();
        var settings = PlatformSettings.Load([]);
        Assert.False(settings.HasAds);
        Assert.Equal(7, (int?)settings.Config["dc_diffcount"]);
        Assert.Single(log.Errors);
    }

    [Fact]
    public void The_desktop_answers_the_games_questions_about_the_device()
    {
        var utils = new QuorUtils();
        utils.Initialize(false);
        var permissions = new List<bool>();
        utils.RequestForNotificationsResult += permissions.Add;
        utils.RequestPermissionForNotifications();
        // An answer about another permission must not be taken for the answer about notifications.
        // The list below therefore holds only the true that the request itself produced.
        QuorDispatcherAndroid.OnMessage("EPermissionRequestResult", """{"permission":"android.permission.CAMERA","result":false}""");
        Game.Step(2);
        Assert.Equal([true], permissions);
        Assert.Equal("en", utils.GetLocalizationCode());
        Assert.Equal(["en"], utils.GetPreferredLanguages());
        Assert.Equal(["en"], new LanguageDetector(utils).GetLocalizationCodes());
        Assert.Equal("en", Assert.Single(utils.GetDevicePreferredLanguages()).Code);
        // -1 means that no earlier crash is known; the same holds for the ANR interval below.
        Assert.Equal(-1, utils.SecondsFromLastCrash());
        Assert.Equal(-1, utils.SecondsFromLastAnr());
        Assert.True(utils.GetAvailableDiskMemoryBytes() > 0);
        Assert.False(utils.ShowRateDialog(100));
        // Despite its name the call returns normally and leaves its text in the reports log.
        CrashlyticsHelper.ThrowException("odd");
        Assert.Contains("odd", ReadLog("reports"));
    }

    /// <summary>
    /// The second part is a country in pt-BR but a script in zh-Hant-TW, so position alone does not
    /// tell what a part is. The expected values are ordered code, country, script, variant, which
    /// differs from the order in the tag.
    /// </summary>
    [Theory]
    [InlineData("de", "de", "", "", "")]
    [InlineData("pt-BR", "pt", "BR", "", "")]
    [InlineData("zh-Hant-TW", "zh", "TW", "Hant", "")]
    [InlineData("ca-ES-valencia", "ca", "ES", "", "valencia")]
    public void A_language_tag_is_split_into_its_parts(string tag, string code, string country, string script, string variant)
    {
        var language = Language.Parse(tag);
        Assert.Equal([code, country, script, variant], [language.Code, language.Country, language.Script, language.Variant]);
    }

    [Fact]
    public void The_status_bar_gets_its_style_back_when_it_is_shown_again()
    {
        var calls = new List<string>();
        var (device, rate) = (new NativeModule(), new NativeModule());
        // Writes the flag as a word, so that style changes and "show" calls can be compared in one
        // list.
        device.AddAction<bool>("SetStatusBarStyle", light => calls.Add(light ? "light" : "dark"));
        rate.AddAction("RateInit", () => { });
        var nativeModules = InstallOther("4.18", (AndroidModule.QuorUtils, device), (AndroidModule.Rate, rate));
        nativeModules.Find(nameof(AndroidModule.LumenPlugin)).AddAction("ShowStatusBar", () => calls.Add("show"));
        var utils = new QuorUtils();
        utils.Initialize(false);
        // No style has been set yet, so this call adds only "show". Setting the style adds "light"
        // at once, and the second ShowStatusBar adds "show" followed by "light" again.
        utils.ShowStatusBar();
        utils.StatusBar = StatusBarStyle.Light;
        utils.ShowStatusBar();
        Assert.Equal(["show", "light", "show", "light"], calls);
    }

    [Fact]
    public void The_launch_link_is_returned_until_it_is_cleared()
    {
        // Reading the link does not use it up; only ClearDeepLink removes it.
        Game.App.Device.OpenLink("twinsight://liveops");
        Assert.Equal("twinsight://liveops", Ask("GetDeepLink"));
        QuorNativeAndroid.CallStatic(AndroidModule.QuorUtils, "ClearDeepLink");
        Assert.Equal("", Ask("GetDeepLink"));

        static string Ask(string method) => QuorNativeAndroid.CallStatic<string>(AndroidModule.QuorUtils, method);
    }

    [Fact]
    public void A_run_that_was_killed_counts_as_a_crash()
    {
        Assert.Equal(-1, SinceCrash());
        // This restart ends the first run in the normal way, so the interval stays at -1.
        Restart();
        Assert.Equal(-1, SinceCrash());
        // Restores the file as it was during the run, as if the program had been killed.
        Game.Step(60);
        // The copy must be taken while the game runs, because Dispose changes the file as a normal
        // exit does. Writing the copy back after Dispose undoes that, and the next start finds a
        // run that never ended.
        string file = Path.Combine(Game.App.Files.Folder, "preferences.json"), left = File.ReadAllText(file);
        Game.Dispose();
        File.WriteAllText(file, left);
        Restart();
        Game.TimeShift = TimeSpan.FromDays(2);
        // 86400 is the number of seconds in a day. The integer division drops the few seconds the
        // test itself takes.
        Assert.Equal(2, SinceCrash() / 86400);

        static long SinceCrash() => QuorNativeAndroid.CallStatic<long>(AndroidModule.Ads, "GetLastCrashTimeInterval");
    }

    [Fact]
    public void Notifications_are_shown_when_due_while_the_game_runs_in_the_background()
    {
        var desktop = new Desktop();
        // Both runs get the same Desktop, so Notices collects what is shown before and after the
        // second restart.
        Restart(device: desktop);
        var now = Game.App.Clock.LocalNow;
        foreach (int minutes in new[] { 9, 20, 30, 40 }) Send(minutes, minutes);
        // A notification with the same id replaces the first one.
        Send(9, 10);
        // The entry first sent for minute 9 would appear here if the later one with the same id
        // had not replaced it.
        RestAfter(9);
        RestAfter(10);
        // The program is not running when the next notification is due.
        Restart(device: desktop);
        // The notification for minute 20 fell due between the steps at 10 and 25 and is not shown
        // late. The one for minute 30 survives the restart, is shown on time and is not repeated
        // by the second step at 30.
        RestAfter(25);
        RestAfter(30);
        RestAfter(30);
        LocalNotifications.CancelAll();
        RestAfter(40);
        Assert.Equal(["10 text cup-05", "30 text cup-05"], desktop.Notices);

        // The title is the due minute and not the id, so "10 text cup-05" proves that the
        // replacement was shown.
        void Send(int id, int minutes) =>
            LocalNotifications.Send(new SystemNotification((uint)id, "", $"{minutes}", "text", now.AddMinutes(minutes), "cup-05"));

        void RestAfter(int minutes)
        {
            // Shifts the clock by the distance from its current reading to the target. It
            // therefore lands on the right minute whatever time has passed, also after Restart has
            // made a new Game.
            Game.TimeShift += now.AddMinutes(minutes) - Game.App.Clock.LocalNow;
            Game.App.StepInBackground();
        }
    }

    [Fact]
    public void The_number_of_support_messages_is_sent_to_the_node_that_asked()
    {
        var desk = new Node("Desk").Add(new Desk());
        new Node("Other").Add(new Desk());
        QuorNativeAndroid.CallStatic(AndroidModule.LumenUtils, "CheckTicketsInZendeskFromLumen", "Desk", "OnCount");
        // The answer is not delivered inside the call, only when frames run.
        Assert.Empty(desk.Calls);
        Game.Step(2);
        Assert.Equal(["OnCount 0"], desk.Calls);
    }

    private void WriteSettings(string text) => File.WriteAllText(Path.Combine(Game.App.Files.Folder, PlatformSettings.FileName), text);

    /// <summary>
    /// Initialize opens the consent panel and the choice answers it. The controller is returned so
    /// that a test can open the privacy preferences later.
    /// </summary>
    private QuorAppController Accept()
    {
        var app = new QuorAppController();
        app.Initialize();
        Panels.Choose(PanelChoice.Accept);
        return app;
    }

    private sealed class Desktop : Engine.Device
    {
        public List<string> Notices { get; } = [];

        public override void Notify(string title, string text, string? icon) => Notices.Add($"{title} {text} {icon}");
    }

    private sealed class Desk : Component, INativeTarget
    {
        public List<string> Calls { get; } = [];

        public void Call(string method, string text) => Calls.Add($"{method} {text}");
    }
}
