using System.Runtime.Intrinsics;

namespace Twinsight.Framework.UI.Screens;

/// <summary>Draws an image rotated by a few degrees, for computers without a graphics card.</summary>
/// <remarks>
/// Skia takes many times longer to rotate pixels than to copy them. Two shears give the same result: the first one shifts
/// the columns vertically, the second one shifts the rows horizontally. Each only has to mix a pixel with one neighbour.
/// </remarks>
internal static class ImageRotator
{
    // The number of pixels that are processed at once, and the bytes per pixel.
    private const int BatchSize = 4, Bytes = 4;

    // The weight of the second of two mixed pixels is between 0 and this.
    private const int All = 256;

    private static readonly SKSamplingOptions NearestSampling = new(SKFilterMode.Nearest);

    /// <summary>Rounds a width up to the next one that this class can draw.</summary>
    public static int RoundUpWidth(float width) => (int)MathF.Ceiling(width / BatchSize) * BatchSize;

    /// <param name="image">The image. Its outermost pixels must be transparent, and its width must come from <see cref="RoundUpWidth"/>.</param>
    /// <param name="middle">The position of the image's centre, in pixels.</param>
    /// <param name="slope">The slope: how many pixels to go down for each pixel to the right.</param>
    public static void Draw(SKCanvas canvas, SKImage image, SKPoint middle, float slope)
    {
        int width = image.Width, height = image.Height;
        int above = Reach(width), beside = RoundUpWidth(Reach(height + 2 * above));
        int left = (int)MathF.Floor(middle.X - width / 2f) - beside, top = (int)MathF.Floor(middle.Y - height / 2f) - above;
        using var turned = PixelPool.CreateBitmap(new SKImageInfo(width + 2 * beside, height + 2 * above));
        using (var straight = image.PeekPixels())
            Shear(straight.GetPixelSpan(), width, height, turned.GetPixelSpan(), turned.Width, middle - new SKSize(left, top), slope);
        turned.SetImmutable();
        using var result = SKImage.FromBitmap(turned);
        canvas.DrawImage(result, left, top, NearestSampling);

        int Reach(int length) => (int)MathF.Ceiling(length / 2f * MathF.Abs(slope)) + 1;
    }

    private static void Shear(ReadOnlySpan<byte> straight, int width, int height, Span<byte> turned, int wide, SKPoint middle, float slope)
    {
        int parts = width / BatchSize, high = turned.Length / Bytes / wide, margin = wide - width;
        // Each group of columns is mixed from the same two rows, with a slightly different weight for each column.
        Span<int> rows = stackalloc int[parts];
        Span<ushort> shares = stackalloc ushort[width * Bytes];
        for (int part = 0; part < parts; part++)
        {
            float first = height / 2f - middle.Y - (part * BatchSize + BatchSize / 2f - width / 2f) * slope;
            rows[part] = (int)MathF.Floor(first);
            for (int i = 0; i < BatchSize; i++)
            {
                float share = first - rows[part] - (i + 0.5f - BatchSize / 2f) * slope;
                shares.Slice((part * BatchSize + i) * Bytes, Bytes).Fill((ushort)(Math.Clamp(share, 0, 1) * All));
            }
        }
        // Leave empty space on both sides for the second shear.
        Span<byte> sheared = stackalloc byte[(width + 2 * margin + BatchSize) * Bytes];
        var inside = sheared.Slice(margin * Bytes, width * Bytes);
        for (int y = 0; y < high; y++)
        {
            for (int part = 0; part < parts; part++)
            {
                int row = y + rows[part], at = part * BatchSize * Bytes;
                var mixed = Vector128<byte>.Zero;
                if (row >= 0 && row < height - 1)
                {
                    int from = row * width * Bytes + at;
                    mixed = Mix(Load(straight, from), Load(straight, from + width * Bytes), Load(shares, at), Load(shares, at + Vector128<ushort>.Count));
                }
                mixed.CopyTo(inside[at..]);
            }
            float way = width / 2f - middle.X + (y + 0.5f - middle.Y) * slope + margin;
            int start = (int)MathF.Floor(way);
            var share = Vector128.Create((ushort)((way - start) * All));
            var line = turned.Slice(y * wide * Bytes, wide * Bytes);
            for (int at = 0; at < line.Length; at += Vector128<byte>.Count)
            {
                int from = start * Bytes + at;
                Mix(Load(sheared, from), Load(sheared, from + Bytes), share, share).CopyTo(line[at..]);
            }
        }
    }

    private static Vector128<T> Load<T>(ReadOnlySpan<T> all, int at) where T : unmanaged => Vector128.Create(all[at..]);

    /// <param name="low">The weights of the second pixels, for the first half of the bytes.</param>
    /// <param name="high">The weights of the second pixels, for the second half of the bytes.</param>
    private static Vector128<byte> Mix(Vector128<byte> one, Vector128<byte> other, Vector128<ushort> low, Vector128<ushort> high)
    {
        var (oneLow, oneHigh) = Vector128.Widen(one);
        var (otherLow, otherHigh) = Vector128.Widen(other);
        return Vector128.Narrow(Mix(oneLow, otherLow, low), Mix(oneHigh, otherHigh, high));
    }

    // A negative difference wraps around, but the sum wraps back, so the result is correct.
    private static Vector128<ushort> Mix(Vector128<ushort> one, Vector128<ushort> other, Vector128<ushort> share) =>
        ((one << 8) + (other - one) * share + Vector128.Create((ushort)(All / 2))) >>> 8;
}
