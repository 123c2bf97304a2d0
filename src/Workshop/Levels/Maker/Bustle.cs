namespace Twinsight.Workshop.Levels.Maker;

/// <summary>How much goes on in each part of a picture: a change among many things calls less than one in an empty sky.</summary>
internal sealed class Bustle
{
    // What is finer is texture to a glancing eye.
    private const int Cell = 16;

    // So far around a change an eye takes in everything at once.
    private const int Reach = 64;

    private readonly SKBitmap _cells;

    /// <param name="picture">All of the canvas.</param>
    public Bustle(SKBitmap picture) =>
        _cells = picture.Resize(new SKImageInfo(picture.Width / Cell, picture.Height / Cell), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    /// <summary>The mean contrast between neighbouring spots around a place of the canvas.</summary>
    public double Around(SKRectI place)
    {
        place.Offset(0, -Painter.Full.Top);
        place.Inflate(Reach, Reach);
        int left = Math.Max(0, place.Left / Cell), top = Math.Max(0, place.Top / Cell);
        int right = Math.Min(_cells.Width - 1, place.Right / Cell), bottom = Math.Min(_cells.Height - 1, place.Bottom / Cell);
        double sum = 0;
        int pairs = 0;
        for (int y = top; y < bottom; y++)
            for (int x = left; x < right; x++, pairs += 2)
                sum += Contrast(x, y, x + 1, y) + Contrast(x, y, x, y + 1);
        return pairs == 0 ? 0 : sum / pairs;
    }

    private double Contrast(int x, int y, int otherX, int otherY)
    {
        SKColor a = _cells.GetPixel(x, y), b = _cells.GetPixel(otherX, otherY);
        return Sprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);
    }
}
