using System.Text.Json;
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Desktop.Tests;

/// <summary>Watches that a feature can be dressed by its file in art/themes/keys alone: each colour that stands there is seen somewhere.</summary>
public sealed class ThemeKeysTests
{
    /// <param name="pages">With what the names of the gallery's pages begin that show the feature.</param>
    [Theory]
    [InlineData("Awards", typeof(AwardsThemeColorsKey), "awards")]
    [InlineData("Slots", typeof(SlotsThemeKeyColor), "slots")]
    [InlineData("DailyChallenge", typeof(DailyThemeColorKey), "daily")]
    [InlineData("PrivacyNotification", typeof(PrivacyNotificationThemeColorsKey), "privacy-")]
    [InlineData("RateUs", typeof(RateThemeColorsKey), "rate-us")]
    [InlineData("Rewarded", typeof(RewardedThemeColorsKey), "offer")]
    [InlineData("TodaysGoals", typeof(TgThemeColorsKey), "todays-goals", "won")]
    public void Another_colour_for_a_key_changes_the_picture(string file, Type keys, params string[] pages)
    {
        string[] names = Enum.GetNames(keys);
        var written = JsonElement.Parse(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "themes", "keys", file + ".json")),
            new JsonDocumentOptions { CommentHandling = JsonCommentHandling.Skip });
        Assert.Equal(names.Order(), written.GetProperty("Colors").EnumerateObject().Select(key => key.Name).Order());

        var unseen = names.ToList();
        foreach (var device in new[] { DeviceForm.Tablet, DeviceForm.Phone })
            foreach (var page in GalleryPages.All.Where(page => pages.Any(page.Name.StartsWith)))
                if (unseen.Count > 0) Look(page, device, unseen);
        Assert.True(unseen.Count == 0, $"No page shows {string.Join(", ", unseen)}.");
    }

    /// <summary>Takes the keys off the list that colour something on a page, or after one of its steps.</summary>
    private static void Look(GalleryPage page, DeviceForm device, List<string> unseen)
    {
        using var game = new Headless(device == DeviceForm.Phone ? new(375, 667) : new(1024, 768));
        var catalog = ThemeFiles.Load();
        var light = catalog.Themes[0]!; // read a line above
        int first = catalog.Themes.Count;
        // One more theme for each key, in which nothing else is different; then one without and one with all of it.
        string[] keys = [.. unseen];
        int none = first + keys.Length, all = none + 1;
        catalog.Themes.AddRange([.. keys.Select(key => Change(key)), Change(), Change(keys)]);
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);
        GalleryLanguage.Use();
        ChosenDevice.Use(device);
        var steps = new PageSteps();
        GalleryScreen.ShowOnly(page, steps);
        // Some things are seen for a moment only, and some under the mouse.
        game.StepSeconds(0.3);
        Compare();
        do
        {
            game.StepSeconds(1);
            Compare();
        }
        while (unseen.Count > 0 && steps.Next != null && steps.Take());
        foreach (var button in game.App.Root.AllBelow<ButtonBody>()) button.Show(ControlState.Hovered);
        Compare();

        ThemeSettings Change(params string[] changed)
        {
            string colors = string.Join(", ", changed.Select(key => $"\"{key}\": \"00FF00\""));
            return new ThemeSettings
            {
                ThemeName = light.ThemeName,
                CommonColors = light.CommonColors,
                CommonSprites = light.CommonSprites,
                Settings = [ThemeFiles.Read("Changed", JsonElement.Parse($$"""{"Colors": { {{colors}} } }"""), theme: 0), .. light.Settings],
            };
        }

        void Compare()
        {
            // What has just moved is drawn more exactly the second time.
            Paint(none);
            var before = Paint(none);
            if (unseen.Count == 0 || !IsOther(before, Paint(all))) return;
            var seen = unseen.FindAll(key => IsOther(before, Paint(first + Array.IndexOf(keys, key))));
            // Else something changes by itself, and tells nothing.
            if (!IsOther(before, Paint(none))) unseen.RemoveAll(seen.Contains);
        }

        // No time passes, so nothing but the theme differs.
        byte[] Paint(int theme)
        {
            ThemeManager.ThemeStatic = theme;
            using var picture = game.Picture();
            return picture.Bytes;
        }
    }

    /// <summary>What is drawn for the first time has other edges than later; a colour changes more than that.</summary>
    private static bool IsOther(byte[] before, byte[] now)
    {
        for (int i = 0; i < before.Length; i++)
            if (Math.Abs(before[i] - now[i]) > 24) return true;
        return false;
    }
}
