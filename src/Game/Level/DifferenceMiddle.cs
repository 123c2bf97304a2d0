namespace Twinsight.Game;

/// <summary>Finds where marks and hints stand around a difference.</summary>
public static class DifferenceMiddle
{
    // Every third pixel in both directions tells enough.
    private const int Step = 3;

    /// <summary>The middle of all that it covers, in the world. Of a balloon on a string that is the balloon, and not the middle of its frame.</summary>
    public static Vector2 Of(Sprite difference)
    {
        if (difference.Picture is not Texture { IsReleased: false } picture) return difference.Node.Position;
        using var pixels = picture.Image.PeekPixels();
        if (pixels is not { BytesPerPixel: 4 }) return difference.Node.Position;
        // With any order of colours the last byte is how much covers what lies behind.
        var bytes = pixels.GetPixelSpan();
        long across = 0, down = 0, count = 0;
        for (int y = 0; y < pixels.Height; y += Step)
        {
            for (int x = 0; x < pixels.Width; x += Step)
            {
                if (bytes[y * pixels.RowBytes + 4 * x + 3] == 0) continue;
                (across, down, count) = (across + x, down + y, count + 1);
            }
        }
        if (count == 0) return difference.Node.Position;
        // Seen from the middle of the pixels that were looked at, so that a full frame has its own.
        var aside = new Vector2(Aside(across, pixels.Width), -Aside(down, pixels.Height));
        return difference.Node.WorldPoint(difference.Node.Rect.Middle + aside * difference.Node.Rect.Size);

        float Aside(long sum, int size) => ((float)sum / count - (size - 1) / Step * Step / 2f) / size;
    }
}
