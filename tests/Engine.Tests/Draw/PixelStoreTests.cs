/*
 * Pictures of random size are painted by PixelPool and disposed in random order, and after each
 * new one all living pictures are checked. A fixed seed keeps the order of events the same in each
 * run.
 */
namespace Twinsight.Engine.Tests.Draw;

public sealed class PixelStoreTests
{
    [Fact]
    public void Pictures_in_shared_memory_never_overwrite_each_other()
    {
        // More pictures than the store has room for, so some are allocated separately.
        const int most = 30;
        var random = new Random(5);
        var kept = new List<(SKImage Picture, SKColor Color)>();
        for (int i = 0; i < 150; i++)
        {
            while (kept.Count > 0 && (kept.Count == most || random.Next(3) == 0)) Forget(random.Next(kept.Count));
            // The red channel makes each opaque colour unique, so pixels of another picture are
            // recognized. Every fifth picture is transparent and would reveal colour left in
            // reused memory.
            var color = i % 5 == 0 ? SKColor.Empty : new SKColor((byte)i, 200, 100);
            var info = new SKImageInfo(random.Next(500, 900), random.Next(300, 900), SKColorType.Rgba8888, SKAlphaType.Premul);
            kept.Add((PixelPool.Paint(info, canvas => canvas.DrawColor(color)), color));
            foreach (var (picture, expected) in kept)
            {
                using var pixels = picture.PeekPixels();
                // An overlap with a neighbour in memory would reach the beginning or the end of a
                // picture first.
                var (first, last) = (pixels.GetPixelColor(0, 0), pixels.GetPixelColor(picture.Width - 1, picture.Height - 1));
                Assert.Equal((expected, expected), (first, last));
            }
        }
        while (kept.Count > 0) Forget(0);

        void Forget(int index)
        {
            kept[index].Picture.Dispose();
            kept.RemoveAt(index);
        }
    }
}
