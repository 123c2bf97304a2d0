namespace Twinsight.Game;

/// <summary>Computes the position and size of the marks and hints for a difference from its pixels.</summary>
public static class DifferenceMiddle
{
    // Every third pixel in both directions is precise enough.
    private const int Step = 3;

    // The radius inside a normal ring, in pixels, and the part of the core that must be covered, or the difference counts as hollow.
    private const float RingInnerRadius = 61, MinFilledShare = 0.4f;
    private const int Core = 18;

    // The ring's radius around a hollow difference, as a multiple of the average distance of its pixels from their middle.
    private const float HollowRadiusFactor = 1.6f;

    /// <summary>Returns the middle of a difference's visible pixels in the world. For a balloon on a string, it lies near the balloon.</summary>
    public static Vector2 Of(Sprite difference) => Around(difference).Middle;

    /// <summary>Returns the middle of a difference's visible pixels in the world, and the size of the ring around it; 1 is the normal size.</summary>
    /// <remarks>A moved object covers its old and its new place, with nothing between them. It gets a larger ring around both.</remarks>
    public static (Vector2 Middle, float Size) Around(Sprite difference)
    {
        if (difference.Picture is not Texture { IsReleased: false } picture) return (difference.Node.Position, 1);
        using var pixels = picture.Image.PeekPixels();
        if (pixels is not { BytesPerPixel: 4 }) return (difference.Node.Position, 1);
        var (count, middle, spread) = Measure(pixels, SKRectI.Create(pixels.Width, pixels.Height));
        if (count == 0) return (difference.Node.Position, 1);
        // Relative to the middle of the sampled pixels, so that a fully covered frame yields exactly its own middle.
        var aside = new Vector2(Aside(middle.X, pixels.Width), -Aside(middle.Y, pixels.Height));
        var core = SKRectI.Create((int)middle.X - Core, (int)middle.Y - Core, 2 * Core, 2 * Core);
        bool isHollow = Measure(pixels, core).Count < MinFilledShare * core.Width * core.Height / (Step * Step);
        return (difference.Node.WorldPoint(difference.Node.Rect.Middle + aside * difference.Node.Rect.Size),
            isHollow ? Math.Max(1, HollowRadiusFactor * spread / RingInnerRadius) : 1);

        static float Aside(float place, int size) => (place - (size - 1) / Step * Step / 2f) / size;
    }

    /// <summary>Returns the number of sampled visible pixels in a part of the picture, their middle, and their average distance from it.</summary>
    private static (int Count, Vector2 Middle, float Spread) Measure(SKPixmap pixels, SKRectI part)
    {
        // Alpha is the last byte of a pixel, whatever the order of the colours.
        var bytes = pixels.GetPixelSpan();
        long across = 0, down = 0, squares = 0;
        int count = 0;
        for (int y = First(part.Top); y < Math.Min(part.Bottom, pixels.Height); y += Step)
        {
            for (int x = First(part.Left); x < Math.Min(part.Right, pixels.Width); x += Step)
            {
                if (bytes[y * pixels.RowBytes + 4 * x + 3] == 0) continue;
                (across, down, squares, count) = (across + x, down + y, squares + x * x + y * y, count + 1);
            }
        }
        if (count == 0) return default;
        var middle = new Vector2(across, down) / count;
        return (count, middle, MathF.Sqrt(Math.Max(0, (float)squares / count - middle.LengthSquared())));

        static int First(int place) => (Math.Max(0, place) + Step - 1) / Step * Step;
    }
}
