namespace Twinsight.Desktop.Tests;

/// <summary>Compares every page of the gallery with how it looked when somebody last looked at it.</summary>
/// <remarks>
/// In "looks" lies a small picture of each page, in which a pixel stands for eight by eight. After a change that is meant, run this
/// with <c>LOOKS=keep</c> in the environment, and look at what it has written before you commit it.
/// </remarks>
public sealed class LooksTests
{
    private const int Width = 1024, Height = 768, Block = 8;

    // Another computer may blend a little differently, but no letter or button gets lost in that.
    private const int Tolerance = 20;

    // They show the computer's own fonts and folders, or sounds that are still on their way.
    private static readonly string[] Changing = ["help", "languages", "privacy", "sounds", "text"];

    private static string Folder => Path.Combine(Path.GetDirectoryName(ThisFile())!, "looks");

    [Fact]
    public void Every_page_looks_as_it_did()
    {
        bool keeps = Environment.GetEnvironmentVariable("LOOKS") == "keep";
        if (keeps) Directory.CreateDirectory(Folder);
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All.Where(static page => !Changing.Contains(page.Name)))
        {
            using var now = Look(page);
            string file = Path.Combine(Folder, page.Name + ".png");
            if (keeps) File.WriteAllBytes(file, now.Encode(SKEncodedImageFormat.Png, 100).ToArray());
            using var then = SKBitmap.Decode(file);
            if (then == null) complaints.Add($"{page.Name}: nobody has looked at it yet");
            else if (FindDifference(then, now) is { } place) complaints.Add($"{page.Name}: differs around {place.X}, {place.Y}");
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints.Append("Is that meant? Then run this test with LOOKS=keep.")));
    }

    private static SKBitmap Look(GalleryPage page)
    {
        using var game = new Headless(new(Width, Height));
        GalleryScreen.ShowOnly(page, DeviceForm.Tablet);
        game.StepSeconds(1.5);
        using var picture = game.Picture();
        var small = new SKBitmap(new SKImageInfo(Width / Block, Height / Block, SKColorType.Rgba8888, SKAlphaType.Opaque));
        Span<byte> from = picture.GetPixelSpan(), to = small.GetPixelSpan();
        for (int i = 0; i < to.Length; i++)
        {
            int x = i / 4 % small.Width * Block, y = i / 4 / small.Width * Block, sum = 0;
            for (int p = 0; p < Block * Block; p++) sum += from[((y + p / Block) * Width + x + p % Block) * 4 + i % 4];
            // Sixteen shades are enough, and take a third of the room.
            to[i] = (byte)((sum / (Block * Block) + 8) / 17 * 17);
        }
        return small;
    }

    private static (int X, int Y)? FindDifference(SKBitmap then, SKBitmap now)
    {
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
