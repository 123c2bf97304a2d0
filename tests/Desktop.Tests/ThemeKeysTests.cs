using System.Text.Json;
using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Desktop.Tests;

/// <summary>Tests that each colour key in art/themes/keys changes something on a page of its feature.</summary>
public sealed class ThemeKeysTests
{
    /// <param name="pages">The beginnings of the names of the gallery pages that show the feature.</param>
    [Theory]
    [InlineData("Awards", typeof(AwardsThemeColorsKey), "awards")]
    [InlineData("Slots", typeof(SlotsThemeKeyColor), "slots")]
    [InlineData("DailyChallenge", typeof(DailyThemeColorKey), "daily")]
    [InlineData("PrivacyNotification", typeof(PrivacyNotificationThemeColorsKey), "privacy-")]
    [InlineData("RateUs", typeof(RateThemeColorsKey), "rate-us")]
    [InlineData("Rewarded", typeof(RewardedThemeColorsKey), "offer")]
    [InlineData("TodaysGoals", typeof(TgThemeColorsKey), "todays-goals", "won")]
    public void Changing_the_colour_of_any_key_changes_at_least_one_page(string file, Type keys, params string[] pages)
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

    /// <summary>Removes from the list the keys whose colours are visible on the page, or after one of its steps.</summary>
    private static void Look(GalleryPage page, DeviceForm device, List<string> unseen)
    {
        using var game = new Headless(device == DeviceForm.Phone ? new(375, 667) : new(1024, 768));
        var catalog = ThemeFiles.Load();
        var light = catalog.Themes[0]!; // loaded above
        int first = catalog.Themes.Count;
        // Adds one theme for each key in which only its colour differs, then one without changes, and one with all of them.
        string[] keys = [.. unseen];
        int none = first + keys.Length, all = none + 1;
        catalog.Themes.AddRange([.. keys.Select(key => Change(key)), Change(), Change(keys)]);
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), catalog);
        GalleryLanguage.Use();
        ChosenDevice.Use(device);
        var steps = new PageSteps();
        GalleryScreen.ShowOnly(page, steps);
        // Some elements are visible only for a moment, and some colours only while the mouse is over a button.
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
            // An element that has just moved is drawn more exactly the second time.
            Paint(none);
            var before = Paint(none);
            if (unseen.Count == 0 || !IsOther(before, Paint(all))) return;
            var seen = unseen.FindAll(key => IsOther(before, Paint(first + Array.IndexOf(keys, key))));
            // If the picture also differs without a changed colour, something is moving, and the comparison doesn't count.
            if (!IsOther(before, Paint(none))) unseen.RemoveAll(seen.Contains);
        }

        // Draws without advancing the clock, so that only the theme differs.
        byte[] Paint(int theme)
        {
            ThemeManager.ThemeStatic = theme;
            using var picture = game.TakePicture();
            return picture.Bytes;
        }
    }

    /// <summary>Whether two pictures differ by more than the edges of elements that are drawn for the first time.</summary>
    private static bool IsOther(byte[] before, byte[] now)
    {
        for (int i = 0; i < before.Length; i++)
            if (Math.Abs(before[i] - now[i]) > 24) return true;
        return false;
    }
}
