namespace Twinsight.Desktop.Tests;

/// <summary>Compares all pages of the gallery with saved pictures of them.</summary>
/// <remarks>
/// The folder "looks" has small pictures of each page, in which a pixel stands for 8 × 8 pixels: one of the page, one of it scrolled down, and two after each
/// step that can be tried on it, because some effects are visible only for a moment. Some pages also have a picture of their phone layout. After an intended
/// change, run this test with <c>LOOKS=keep</c> in the environment, or for some pages only with <c>LOOKS=settings,menu-art</c>, and look at the new pictures
/// before you commit them. Plain pictures replace those of the levels, so that a new drawing changes no page.
/// </remarks>
public sealed class LooksTests : IDisposable
{
    private const int Width = 1024, Height = 768, PhoneWidth = 752, PhoneHeight = 1336, Block = 8;

    // The seconds after a step at which its two pictures are taken: in the middle of its animation, and soon after its start.
    private const double Moment = 2, Soon = 0.6;

    // Another computer may blend colours slightly differently. A missing letter or button makes a larger difference.
    private const int Tolerance = 20;

    // Pages that show this computer's fonts and folders, or sounds that are still loading.
    private static readonly string[] Changing = ["help", "language", "languages", "privacy", "sounds", "text"];

    // Pages with an animation at the start, which ends early when the window is resized.
    private static readonly string[] Moving = ["daily-star", "menu-library-won"];

    // Pages with sample texts and pictures that are translated or coloured only when the page opens. In the game, their windows update them.
    private static readonly string[] Prepared =
        ["alerts", "event-tutorial", "game-combo", "game-hint", "game-lives", "game-many", "game-timer", "popup-premium-level", "settings", "yes-no"];

    // Pages that are also compared in the phone layout. They are enough to notice when that layout breaks.
    private static readonly string[] OnPhones = ["consent", "daily-calendar", "event-map", "game-combo", "menu-classic", "menu-library", "won-library"];

    private static string Folder => Path.Combine(Path.GetDirectoryName(ThisFile())!, "looks");

    public LooksTests() => DemoPictures.ArePlain = true;

    /// <summary>What happens to a page before its picture is taken.</summary>
    public enum Way { None, Scroll, Change, Steps, Soon, Phone }

    public void Dispose() => DemoPictures.ArePlain = false;

    [Theory]
    [InlineData(Way.None)]
    // Only pages that can scroll.
    [InlineData(Way.Scroll)]
    // After a change of the window's size, the theme and the language, a page must look as if it had been opened with them.
    [InlineData(Way.Change)]
    // Runs the steps of a page. These pictures use the dark theme.
    [InlineData(Way.Steps)]
    // Soon after each step, while its animation has just started.
    [InlineData(Way.Soon)]
    [InlineData(Way.Phone)]
    public void Every_page_looks_like_its_saved_picture(Way way)
    {
        // The saved pictures are just being written by the other cases.
        if (LooksVariable.ShouldOverwrite && way == Way.Change) return;
        var complaints = new List<string>();
        var pages = GalleryPages.All.Where(static page => LooksVariable.ShouldCompare(page.Name) && !Changing.Contains(page.Name));
        Assert.True(pages.Any(), "None of the compared pages has a name that begins like this.");
        if (way == Way.Phone) pages = pages.Where(static page => OnPhones.Contains(page.Name));
        if (way == Way.Change) pages = pages.Where(static page => page.IsScreen && !Moving.Contains(page.Name));
        foreach (var page in pages)
        {
            using var now = Look(page, way);
            if (now == null) continue;
            string file = Path.Combine(Folder, $"{page.Name}{way switch { Way.Scroll => ".scrolled", Way.Steps => ".steps", Way.Soon => ".soon", Way.Phone => ".phone", _ => "" }}.png");
            using var then = SKBitmap.Decode(file);
            string? complaint = then == null ? "there is no saved picture to compare with" : FindDifference(then, now) is { } place ? $"differs around {place.X}, {place.Y}" : null;
            if (complaint == null) continue;
            if (LooksVariable.ShouldOverwrite) File.WriteAllBytes(file, now.Encode(SKEncodedImageFormat.Png, 100).ToArray());
            else complaints.Add($"{page.Name}: {complaint}");
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints.Append("If this change is intended, run this test with LOOKS=keep, or with these pages' names.")));
    }

    private static SKBitmap? Look(GalleryPage page, Way way)
    {
        var (width, height) = way == Way.Phone ? (PhoneWidth, PhoneHeight) : (Width, Height);
        bool isOther = way == Way.Change && !Prepared.Contains(page.Name);
        var device = new Device { DarkOverride = way == Way.Steps || isOther, LanguageOverride = isOther ? "ja" : null };
        using var game = new Headless(way == Way.Change ? new(1300, 700) : new(width, height), device: device);
        var steps = new PageSteps();
        GalleryScreen.ShowOnly(page, way == Way.Phone ? DeviceForm.Phone : DeviceForm.Tablet, steps);
        if (way == Way.Change)
        {
            game.Step(3);
            game.App.Screen.Resize(new(Width, Height), 1);
            PageHelpers.UseTheme(isDark: false);
            LocalizationController.Instance?.SetLanguage("en");
            game.Step(87);
            // Confetti falls differently in a window of another size.
            if (game.App.Root.GetBelow<Particles>() != null) return null;
        }
        else game.StepSeconds(1.5);
        if (way == Way.Scroll)
        {
            var places = Places();
            game.TurnWheel(new Vector2(Width, Height) / 2, new Vector2(0, -3));
            if (places.SequenceEqual(Places())) return null;
            game.StepSeconds(1);
        }
        bool hasSteps = way is Way.Steps or Way.Soon;
        int views = hasSteps ? steps.Count : 1;
        if (views == 0) return null;
        // The pictures of all steps are stored one below the other.
        var small = new SKBitmap(new SKImageInfo(width / Block, height / Block * views, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (int view = 0; view < views; view++)
        {
            if (hasSteps)
            {
                // Wait until the animation of the previous step has ended.
                if (way == Way.Soon && view > 0) game.StepSeconds(Moment - Soon);
                steps.Take();
                game.StepSeconds(way == Way.Soon ? Soon : Moment);
            }
            using var picture = game.TakePicture();
            Shrink(picture, small.GetPixelSpan()[(view * small.ByteCount / views)..((view + 1) * small.ByteCount / views)]);
        }
        return small;

        List<Vector2> Places() => [.. game.App.Root.AllBelow<ScrollArea>().Select(static area => area.Scrolled)];
    }

    private static void Shrink(SKBitmap picture, Span<byte> to)
    {
        var from = picture.GetPixelSpan();
        int width = picture.Width;
        for (int i = 0; i < to.Length; i++)
        {
            int x = i / 4 % (width / Block) * Block, y = i / 4 / (width / Block) * Block, sum = 0;
            for (int p = 0; p < Block * Block; p++) sum += from[((y + p / Block) * width + x + p % Block) * 4 + i % 4];
            // Sixteen shades are enough, and make the files a third as large.
            to[i] = (byte)((sum / (Block * Block) + 8) / 17 * 17);
        }
    }

    private static (int X, int Y)? FindDifference(SKBitmap then, SKBitmap now)
    {
        // The number of steps has changed.
        if (then.Height != now.Height) return (0, Math.Min(then.Height, now.Height) * Block);
        for (int y = 0; y < now.Height; y++)
        {
            for (int x = 0; x < now.Width; x++)
            {
                SKColor a = then.GetPixel(x, y), b = now.GetPixel(x, y);
                int difference = Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));
                if (difference > Tolerance) return (x * Block, y * Block);
            }
        }
        return null;
    }

    private static string ThisFile([System.Runtime.CompilerServices.CallerFilePath] string file = "") => file;
}
