namespace Twinsight.Desktop.Tests;

/// <summary>Compares every page of the gallery with how it looked when somebody last looked at it.</summary>
/// <remarks>
/// In "looks" lies a small picture of each page, in which a pixel stands for eight by eight, one of it scrolled down,
/// and two of what follows each step that can be tried there: soon after it and in the middle of it, as much is seen for a moment only.
/// Of some there is one as on a phone.
/// After a change that is meant, run this with <c>LOOKS=keep</c> in the environment, or only for some pages with <c>LOOKS=settings,menu-art</c>,
/// and look at what it has written before you commit it. The levels' pictures are plain ones there, so that a new drawing changes no page.
/// </remarks>
public sealed class LooksTests : IDisposable
{
    private const int Width = 1024, Height = 768, PhoneWidth = 752, PhoneHeight = 1336, Block = 8;

    // After a pull the won gems are just being counted. Before that, things are still where their way begins.
    private const double Moment = 2, Soon = 0.6;

    // Another computer may blend a little differently, but no letter or button gets lost in that.
    private const int Tolerance = 20;

    // They show the computer's own fonts and folders, or sounds that are still on their way.
    private static readonly string[] Changing = ["help", "language", "languages", "privacy", "sounds", "text"];

    // There something moves at first, which another size of the window ends.
    private static readonly string[] Moving = ["daily-star", "menu-library-won"];

    // A phone has less room, and other places for nearly everything. These tell when that goes wrong; not every page has to.
    private static readonly string[] OnPhones = ["consent", "daily-calendar", "event-map", "game-combo", "menu-classic", "menu-library", "won-library"];

    private static string Folder => Path.Combine(Path.GetDirectoryName(ThisFile())!, "looks");

    public LooksTests() => DemoPictures.ArePlain = true;

    /// <summary>What a player may do before he looks.</summary>
    public enum Way { None, Scroll, Resize, Steps, Soon, Phone }

    public void Dispose() => DemoPictures.ArePlain = false;

    [Theory]
    [InlineData(Way.None)]
    // Where a page has more than it can show.
    [InlineData(Way.Scroll)]
    // It looks as if the window had always been so large.
    [InlineData(Way.Resize)]
    // What is tried shows more than the page itself. It is dark then, which is half of what players see.
    [InlineData(Way.Steps)]
    // Whatever plays there has only begun.
    [InlineData(Way.Soon)]
    [InlineData(Way.Phone)]
    public void Every_page_looks_as_it_did(Way way)
    {
        // The pictures that it compares with are just being written.
        if (Looks.AreKept && way == Way.Resize) return;
        var complaints = new List<string>();
        var pages = GalleryPages.All.Where(static page => Looks.Concern(page.Name) && !Changing.Contains(page.Name));
        Assert.True(pages.Any(), "No page that is compared has such a name.");
        if (way == Way.Phone) pages = pages.Where(static page => OnPhones.Contains(page.Name));
        if (way == Way.Resize) pages = pages.Where(static page => page.IsScreen && !Moving.Contains(page.Name));
        foreach (var page in pages)
        {
            using var now = Look(page, way);
            if (now == null) continue;
            string file = Path.Combine(Folder, $"{page.Name}{way switch { Way.Scroll => ".scrolled", Way.Steps => ".steps", Way.Soon => ".soon", Way.Phone => ".phone", _ => "" }}.png");
            using var then = SKBitmap.Decode(file);
            string? complaint = then == null ? "nobody has looked at it yet" : FindDifference(then, now) is { } place ? $"differs around {place.X}, {place.Y}" : null;
            if (complaint == null) continue;
            if (Looks.AreKept) File.WriteAllBytes(file, now.Encode(SKEncodedImageFormat.Png, 100).ToArray());
            else complaints.Add($"{page.Name}: {complaint}");
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints.Append("Is that meant? Then run this test with LOOKS=keep, or with these pages' names.")));
    }

    private static SKBitmap? Look(GalleryPage page, Way way)
    {
        var (width, height) = way == Way.Phone ? (PhoneWidth, PhoneHeight) : (Width, Height);
        using var game = new Headless(way == Way.Resize ? new(1300, 700) : new(width, height), device: new Device { OnlyDark = way == Way.Steps });
        var steps = new PageSteps();
        GalleryScreen.ShowOnly(page, way == Way.Phone ? DeviceForm.Phone : DeviceForm.Tablet, steps);
        if (way == Way.Resize)
        {
            game.Step(3);
            game.App.Screen.Resize(new(Width, Height), 1);
            game.Step(87);
            // Confetti falls elsewhere.
            if (game.App.Root.GetBelow<Particles>() != null) return null;
        }
        else game.StepSeconds(1.5);
        if (way == Way.Scroll)
        {
            var places = Places();
            game.Wheel(new Vector2(Width, Height) / 2, new Vector2(0, -3));
            if (places.SequenceEqual(Places())) return null;
            game.StepSeconds(1);
        }
        bool hasSteps = way is Way.Steps or Way.Soon;
        int views = hasSteps ? steps.Count : 1;
        if (views == 0) return null;
        // One below the other.
        var small = new SKBitmap(new SKImageInfo(width / Block, height / Block * views, SKColorType.Rgba8888, SKAlphaType.Opaque));
        for (int view = 0; view < views; view++)
        {
            if (hasSteps)
            {
                // What the step before it began has come to its end.
                if (way == Way.Soon && view > 0) game.StepSeconds(Moment - Soon);
                steps.Take();
                game.StepSeconds(way == Way.Soon ? Soon : Moment);
            }
            using var picture = game.Picture();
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
            // Sixteen shades are enough, and take a third of the room.
            to[i] = (byte)((sum / (Block * Block) + 8) / 17 * 17);
        }
    }

    private static (int X, int Y)? FindDifference(SKBitmap then, SKBitmap now)
    {
        // There are more or fewer steps.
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
