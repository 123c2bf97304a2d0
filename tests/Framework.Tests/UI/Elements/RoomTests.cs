/*
 * Checks that the elements have enough room for long translations. For each language the test
 * builds four screens full of sheets, popups, toasts, tabs, banners and buttons, once for a phone
 * and once for a wider window. Before that, it makes the language artificially long by repeating
 * its texts in a copy of the shipped files. After a few frames of layout it collects all problems
 * with fitting texts and fails with the whole list.
 */
using System.Text.Json;

namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class RoomTests : IDisposable
{
    /// <summary>
    /// Holds the changed copy of the texts. Both window kinds of a test use the same folder.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("room-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("en")]
    [InlineData("de")]
    [InlineData("es")]
    [InlineData("ja")]
    [InlineData("ar")]
    public void Texts_twice_as_long_as_usual_fit_into_their_elements(string language)
    {
        foreach (bool isPhone in new[] { false, true })
        {
            using var stage = new ElementStage(isPhone);
            // Must come before the elements are made, so that they are laid out with the long
            // texts from the start.
            UseLongWords(stage, language);
            float width = isPhone ? 375 : 480;
            // Each group of elements gets a node of its own, as large as a small window, and is
            // checked within it.
            Node[] screens = [.. Enumerable.Range(0, 4).Select(i => new Node($"Screen {i}", stage.Screen) { Size = new Vector2(width, 667) })];

            var sheet = Sheet.Put(screens[0], "settings_title", "common_done", width, 667);
            var rows = RowGroup.Put(sheet.Column);
            rows.Switch("sound", Tone.Coral, "settings_sound", isOn: true);
            RowGroup.PutBadge(rows.Link("shield", Tone.Teal, "common_privacy_preferences")).Count = 12;
            var segments = Segments.Put(sheet.Column);
            segments.Init(new SegmentedControlsSetupV2(["um_slots_title_machine", "um_slots_title_leaderboard"], null, 0, subscribed: true));
            segments.SetControlBadge(1, 3);

            var popup = PopupBody.Put(screens[1], new Medallion("life-full", Bonus: "+1"), "lives_title", "level_locked");
            Buttons.Primary(popup.Buttons, "lives_continue", "play");
            Buttons.Coin(popup.Buttons, "lives_continue", 1090);
            Buttons.Reward(popup.Buttons, "lives_more");
            Buttons.Text(popup.Buttons, "lives_start_again");

            var toast = Toast.Put(screens[2]);
            toast.OnInit(new ToastControllerSettings(CommonTexts.OfflineToastTitle, CommonTexts.OfflineToastText, null, overrideColors: true));
            // Without the animation the toast needn't slide in before its text can be checked.
            toast.PlayShow(null, needAnimation: false);
            Labels.H1(screens[2], "daily_title").AtMiddle(210);
            TabBar.Put(screens[2], (TabBarButtonType.Main, "home", "main_title"), (TabBarButtonType.DailyChallenge, "calendar", "daily_title"),
                (TabBarButtonType.Statistic, "trophy", "awards_title"))
                .SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge, TabBarButtonType.Statistic], TabBarButtonType.Main);

            MenuBanner.Put(screens[3], MenuBanner.Event, "event_lantern_title", Words.Format("content_level", 12), "clock", "common_play").At(16, 16, 317, 164);
            MenuBanner.Put(screens[3], MenuBanner.Daily, "daily_title", Words.Format("month_05_day", 12), "calendar", "common_play").At(16, 200, 317, 122);
            Buttons.Secondary(screens[3], "common_privacy_preferences").At(16, 340);
            Buttons.Primary(screens[3], "common_privacy_preferences", "play", ButtonSize.Play).AtMiddle(420, 240);

            // Sizes depend on each other, such as a button on its text and a row on its buttons,
            // so the layout gets several frames to settle.
            stage.Game.Step(5);
            var complaints = screens.SelectMany(TextFitCheck.FindProblems).ToList();
            // Reports all complaints at once, one per line, instead of stopping at the first.
            Assert.True(complaints.Count == 0, string.Join('\n', complaints));
        }
    }

    /// <summary>Sets a language in which each text is repeated, unless the text is already much longer than in English.</summary>
    private void UseLongWords(ElementStage stage, string code)
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "texts");
        // The second pass finds the files of the first, so they are overwritten.
        foreach (var file in Directory.GetFiles(shipped, "*.json")) File.Copy(file, Path.Combine(_folder, Path.GetFileName(file)), overwrite: true);
        var english = Read("en");
        // With 10 letters in English, a translation of 16 is kept, but one of 15 is repeated and
        // becomes 31 with the space. English texts are never longer than themselves, so all of
        // them are repeated. Each key must exist in English too, or the lookup throws.
        var texts = Read(code).Select(t => new { t.Key, Value = t.Value.Length > english[t.Key].Length * 1.5f ? t.Value : $"{t.Value} {t.Value}" });
        File.WriteAllText(Path.Combine(_folder, code + ".json"), JsonSerializer.Serialize(new { LocalizationList = texts }));
        var provider = new LocalizationTextFileProvider(new LanguageDetector(stage.Game.App.Device), LocalizationRichFiles.Load(_folder), null);
        provider.Initialize();
        var language = new LocalizationController(provider);
        language.Initialize();
        // The language can be chosen only after the controller has loaded its texts.
        language.SetLanguage(code);
        new RichFontsController(language, RichFontsControllerSettings.Load(), new RichFontsControllerSetup(null)).Initialize();

        // Reads the shipped file, not the copy, so texts that the first pass made longer aren't
        // repeated again in the second.
        Dictionary<string, string> Read(string name) =>
            JsonSerializer.Deserialize<LocalizationData<string>>(File.ReadAllBytes(Path.Combine(shipped, name + ".json")), JsonFormat.Standard)!
                .LocalizationList.ToDictionary(t => t.Key, t => t.Value); // not null: these are the game's own text files
    }
}
