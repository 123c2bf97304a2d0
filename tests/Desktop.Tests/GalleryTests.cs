/*
 * Shows the pages of the gallery in a simulated window and looks for faults that appear without a
 * person watching: logged errors, nearly blank pictures, texts that don't fit, mirrored icons and
 * wrong reactions to Escape. Each test creates its own game, shows a page and lets time pass
 * before it looks, because pages slide in. Tests that visit many pages in a loop gather complaints
 * and fail once at the end, so one run names all the pages concerned.
 */
namespace Twinsight.Desktop.Tests;

public sealed class GalleryTests
{
    /// <summary>
    /// Passes names instead of page objects, so each page is a test case of its own with a readable
    /// title. The test finds the page's index again by its name.
    /// </summary>
    public static TheoryData<string> Pages => new(GalleryPages.All.Select(p => p.Name));

    [Theory]
    [MemberData(nameof(Pages))]
    public void Every_gallery_page_can_be_shown_in_dark_upright_phone_and_Arabic_layout(string name)
    {
        var complaints = new List<string>();
        void Listen(LogLevel level, string text)
        {
            if (level == LogLevel.Error) complaints.Add(text);
        }
        // Listening begins before the game is created, so errors during its start count as well.
        // The event outlives the test, so the handler must be removed in the finally block, or it
        // would go on collecting errors from other tests.
        Log.Written += Listen;
        try
        {
            using var game = new Headless(new(640, 480));
            GalleryScreen.Show(DeviceForm.Tablet);
            game.Step();
            var gallery = game.App.Find<GalleryScreen>()!; // created by Show
            gallery.Open(GalleryPages.All.ToList().FindIndex(p => p.Name == name));
            game.StepSeconds(0.5);
            // A page that failed to draw would be almost a single colour, so at least 50 different
            // ones are required.
            Assert.InRange(Colors(game), 50, int.MaxValue);
            while (gallery.Steps.Next is { } step)
            {
                // Plays the page's steps to the end. The step's text serves as the failure
                // message, which shows where the page got stuck.
                Assert.True(gallery.Steps.Take(), step);
                game.StepSeconds(0.5);
            }
            for (int i = 0; i < 2; i++)
            {
                game.Type(Key.Escape);
                game.StepSeconds(0.5);
            }
            // Two Escapes may close what is open on the page, but they must neither take the focus
            // from the game nor quit it.
            Assert.Equal((true, false), (game.App.HasFocus, game.App.IsQuitting));
            foreach (var way in new[] { "Dark", "Upright", "Phone", "Language" })
            {
                // Of all languages, only Arabic is tested, because it mirrors the page.
                do
                {
                    // Each tap on the language button moves on by one, so it is repeated until
                    // Arabic is reached. The other buttons are tapped once. Without a localization
                    // controller the comparison is false, which ends the loop.
                    game.Tap(way);
                    game.StepSeconds(0.5);
                }
                while (way == "Language" && LocalizationController.Instance?.IsArabic() == false);
                Assert.InRange(Colors(game), 50, int.MaxValue);
            }
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.True(complaints.Count == 0, string.Join(Environment.NewLine, complaints));
    }

    [Theory]
    [InlineData("album")]
    [InlineData("album-picture")]
    [InlineData("loading")]
    [InlineData("windows")]
    public void Escape_never_leads_to_an_empty_page(string name)
    {
        using var game = new Headless(new(640, 480));
        GalleryScreen.ShowOnly(GalleryPages.Find(name)!, DeviceForm.Tablet);
        game.StepSeconds(1);
        // Pressing more often than there are windows to close shows that the bottom one, "Demo",
        // stays.
        for (int i = 0; i < 3; i++)
        {
            game.Type(Key.Escape);
            game.StepSeconds(1);
        }
        Assert.Equal("Demo", game.App.Find<WindowsManager>()?.GetTop()?.ScreenId);
    }

    [Theory]
    [InlineData(DeviceForm.Tablet, 1024, 768)]
    [InlineData(DeviceForm.Upright, 768, 1024)]
    [InlineData(DeviceForm.Phone, 375, 667)]
    public void German_texts_fit_on_every_page(DeviceForm device, float width, float height)
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(new(width, height), device: new Device { LanguageOverride = "de" });
            GalleryScreen.ShowOnly(page, device);
            game.StepSeconds(0.6); // until everything has slid in
            complaints.AddRange(TextFitCheck.FindProblems(game.Find("Gallery")));
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }

    [Fact]
    public void Universal_icons_are_not_mirrored_in_Arabic()
    {
        var mirrored = new List<string>();
        foreach (var page in GalleryPages.All.Where(static page => page.IsScreen))
        {
            using var game = new Headless(new(1024, 768), device: new Device { LanguageOverride = "ar" });
            GalleryScreen.ShowOnly(page, DeviceForm.Tablet);
            game.StepSeconds(0.6); // until everything has slid in
            foreach (var icon in game.Find("Gallery").AllBelow<Image>().Select(static image => image.Node))
            {
                if (icon.Name is not ("logo" or "coin" or "search" or "check" or "play")) continue;
                // The right edge of an icon normally has the larger X on the screen. If the
                // corners come out as 80 for the maximum and 100 for the minimum, the icon is
                // flipped.
                if (icon.ToScreen(icon.Rect.Max).X < icon.ToScreen(icon.Rect.Min).X) mirrored.Add($"{page.Name}: {icon.Path}");
            }
        }
        Assert.True(mirrored.Count == 0, string.Join('\n', mirrored));
    }

    [Theory]
    [InlineData("ar")]
    [InlineData("de")]
    [InlineData("es")]
    public void On_a_phone_the_help_fits_on_the_screen_without_scrolling(string language)
    {
        using var game = new Headless(new(375, 667), device: new Device { LanguageOverride = language });
        GalleryScreen.ShowOnly(GalleryPages.Find("help")!, DeviceForm.Phone);
        game.Step(5);
        // Scrolling is switched off when the content fits, so a disabled scroll area is the sign
        // that the whole help is visible.
        Assert.False(game.Find("Place/Stage").GetOrAdd<ScrollArea>().Enabled);
    }

    /// <summary>
    /// Counts the different colours in a picture of the game, as a simple measure of whether
    /// anything was drawn: an evenly filled window gives 1.
    /// </summary>
    private static int Colors(Headless game)
    {
        using var picture = game.TakePicture();
        return picture.Pixels.Distinct().Count();
    }
}
