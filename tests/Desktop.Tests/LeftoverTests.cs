namespace Twinsight.Desktop.Tests;

/// <summary>Tests painting only the changed parts of a frame on all pages, as without a graphics card.</summary>
public sealed class LeftoverTests
{
    [Fact]
    public void Moving_elements_leave_no_traces_on_any_page()
    {
        var complaints = new List<string>();
        foreach (var page in GalleryPages.All)
        {
            using var game = new Headless(new(800, 600)) { FrameSeconds = 0.05 };
            GalleryScreen.ShowOnly(page, DeviceForm.Tablet);
            using var last = new SKBitmap(new SKImageInfo(800, 600, SKColorType.Rgba8888, SKAlphaType.Premul));
            using var canvas = new SKCanvas(last);
            for (int i = 0; i < 30; i++)
            {
                game.Step();
                if (game.App.NeedsDrawing) game.DrawOver(canvas);
            }
            using var whole = game.TakePicture();
            if (Glance(whole).Zip(Glance(last), static (a, b) => Math.Abs(a - b)).Max() is var most and > 24) complaints.Add($"{page.Name}: {most}");
        }
        Assert.True(complaints.Count == 0, string.Join('\n', complaints));
    }

    /// <summary>Returns the picture at a small size, because moving elements are drawn less sharply, which is no fault.</summary>
    private static byte[] Glance(SKBitmap picture)
    {
        var size = new SKImageInfo(100, 75, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var small = picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small.Bytes;
    }
}
