namespace Twinsight.Desktop.Tests;

/// <summary>Where no graphics card helps, only what differs is painted over the last picture.</summary>
public sealed class LeftoverTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whatever_moves_on_a_page_leaves_nothing_behind(bool isDark)
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(new(800, 600), device: new Device { OnlyDark = isDark }) { FrameSeconds = 0.05 };
            GalleryScreen.ShowOnly(page, DeviceForm.Tablet);
            using var last = new SKBitmap(new SKImageInfo(800, 600, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(last);
            for (int i = 0; i < 30; i++)
            {
                game.Step();
                if (game.App.NeedsDrawing) game.DrawOver(canvas);
            }
            using var whole = game.Picture();
            if (Glance(whole).Zip(Glance(last), static (a, b) => Math.Abs(a - b)).Max() is var most and > 8) complaints.Add($"{page.Name}: {most}");
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }

    /// <summary>What moves is less sharp than what stands still, which is no leftover.</summary>
    private static byte[] Glance(SKBitmap picture)
    {
        using var small = picture.Resize(new SKImageInfo(100, 75, SKColorType.Rgba8888, SKAlphaType.Premul), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small.Bytes;
    }
}
