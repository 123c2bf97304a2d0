/*
 * Packs a generated picture with PvrWriter, unpacks it with the framework's own reader and
 * compares the two pixel by pixel. The test keeps the largest error of a single channel, so one
 * bad pixel is enough to fail it.
 */
using Twinsight.Framework.Core;

namespace Twinsight.Workshop.Tests;

public sealed class PvrWriterTests
{
    [Fact]
    public void A_packed_picture_looks_like_the_original()
    {
        using var picture = new SKBitmap(new SKImageInfo(64, 48, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        // Colours change gradually, the top 8 rows are fully transparent, and below them alpha
        // rises from 60 to 255, which it reaches at x=49.
        for (int y = 0; y < 48; y++)
            for (int x = 0; x < 64; x++)
                picture.SetPixel(x, y, new SKColor((byte)(x * 4), (byte)(255 - x * 4), (byte)(y * 5), (byte)(y < 8 ? 0 : Math.Min(255, 60 + x * 4))));
        using var read = PvrWriter.Write(picture).ToSprite(isPvr: true);
        using var result = SKBitmap.FromImage(read!.Image); // the writer's own output can be read
        Assert.Equal((64, 48), (result.Width, result.Height));
        int worst = 0;
        for (int y = 0; y < 48; y++)
        {
            for (int x = 0; x < 64; x++)
            {
                SKColor before = picture.GetPixel(x, y), after = result.GetPixel(x, y);
                worst = Math.Max(worst, Math.Abs(before.Alpha - after.Alpha));
                // The colour of a fully transparent pixel can't be seen, so there only alpha is
                // compared.
                if (before.Alpha > 0) worst = Math.Max(
                    worst, Math.Max(Math.Abs(before.Red - after.Red), Math.Max(Math.Abs(before.Green - after.Green), Math.Abs(before.Blue - after.Blue))));
            }
        }
        // The packing loses detail, so an error of 0 would suggest that the picture wasn't packed
        // at all.
        Assert.InRange(worst, 1, 16);
        Assert.Throws<ArgumentException>(static () => PvrWriter.Write(new SKBitmap(6, 4)));
    }
}
