namespace Twinsight.Game;

/// <summary>Finds where marks and hints stand around a difference.</summary>
public static class DifferenceMiddle
{
    // Every third pixel in both directions tells enough.
    private const int Step = 3;

    // In pixels: what a usual ring has room for from its middle on, and how much of that has to be filled.
    private const float Room = 61, LeastFilled = 0.4f;
    private const int Core = 18;

    // How far two things reach from the middle between them, for one that their pixels lie away from it on average.
    private const float Reach = 1.6f;

    /// <summary>The middle of all that it covers, in the world. Of a balloon on a string that is the balloon, and not the middle of its frame.</summary>
    public static Vector2 Of(Sprite difference) => Around(difference).Middle;

    /// <summary>The same, and how much larger than usual a ring around it is.</summary>
    /// <remarks>Something that was moved covers both of its places, and the middle between them is empty ground: the ring goes around both.</remarks>
    public static (Vector2 Middle, float Size) Around(Sprite difference)
    {
        if (difference.Picture is not Texture { IsReleased: false } picture) return (difference.Node.Position, 1);
        using var pixels = picture.Image.PeekPixels();
        if (pixels is not { BytesPerPixel: 4 }) return (difference.Node.Position, 1);
        var (count, middle, spread) = Measure(pixels, SKRectI.Create(pixels.Width, pixels.Height));
        if (count == 0) return (difference.Node.Position, 1);
        // Seen from the middle of the pixels that were looked at, so that a full frame has its own.
        var aside = new Vector2(Aside(middle.X, pixels.Width), -Aside(middle.Y, pixels.Height));
        var core = SKRectI.Create((int)middle.X - Core, (int)middle.Y - Core, 2 * Core, 2 * Core);
        bool isHollow = Measure(pixels, core).Count < LeastFilled * core.Width * core.Height / (Step * Step);
        return (difference.Node.WorldPoint(difference.Node.Rect.Middle + aside * difference.Node.Rect.Size),
            isHollow ? Math.Max(1, Reach * spread / Room) : 1);

        static float Aside(float place, int size) => (place - (size - 1) / Step * Step / 2f) / size;
    }

    /// <summary>How much of a part is covered, the middle of that, and how far from there it lies on average.</summary>
    private static (int Count, Vector2 Middle, float Spread) Measure(SKPixmap pixels, SKRectI part)
    {
        // With any order of colours the last byte is how much covers what lies behind.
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
