namespace Twinsight.Workshop.Levels;

/// <summary>A part of a picture in the resolution of a player's small window, in which finer details are invisible.</summary>
internal sealed record DownscaledPicture(int Width, SKColor[] Pixels)
{
    // A picture is 1600 px wide, and 575 px in a small window.
    private const int Pixel = 3;

    public static DownscaledPicture Of(SKBitmap picture)
    {
        int width = picture.Width / Pixel, height = picture.Height / Pixel;
        var from = picture.Pixels;
        var pixels = new SKColor[width * height];
        for (int i = 0; i < pixels.Length; i++)
        {
            int red = 0, green = 0, blue = 0;
            for (int y = 0; y < Pixel; y++)
                for (int x = 0; x < Pixel; x++)
                {
                    var colour = from[(i / width * Pixel + y) * picture.Width + i % width * Pixel + x];
                    (red, green, blue) = (red + colour.Red, green + colour.Green, blue + colour.Blue);
                }
            const int area = Pixel * Pixel;
            pixels[i] = new SKColor((byte)(red / area), (byte)(green / area), (byte)(blue / area));
        }
        return new DownscaledPicture(width, pixels);
    }

    /// <summary>Returns the centre of a pixel in the coordinates of the original picture.</summary>
    public SKPointI PlaceOf(int pixel) => new(pixel % Width * Pixel + Pixel / 2, pixel / Width * Pixel + Pixel / 2);

    public double Contrast(int pixel, DownscaledPicture other, int otherPixel)
    {
        SKColor a = Pixels[pixel], b = other.Pixels[otherPixel];
        return DifferenceSprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red);
    }

    /// <summary>Returns which pixels of two pictures of the same part differ by more than a contrast.</summary>
    public bool[] FindChangedPixels(DownscaledPicture other, double contrast) => [.. Pixels.Select((_, i) => Contrast(i, other, i) > contrast)];

    /// <summary>Returns the number of pixels in the largest connected piece.</summary>
    /// <param name="reach">1 if the pixels of a piece must touch each other, 2 if a thin line may separate them.</param>
    public static int LargestPiece(int width, bool[] shape, int reach = 1)
    {
        var left = (bool[])shape.Clone();
        var open = new Stack<int>();
        int largest = 0;
        for (int start = 0; start < left.Length; start++)
        {
            if (!left[start]) continue;
            left[start] = false;
            open.Push(start);
            int size = 0;
            while (open.TryPop(out int i))
            {
                size++;
                for (int y = Math.Max(0, i / width - reach); y <= Math.Min(left.Length / width - 1, i / width + reach); y++)
                    for (int x = Math.Max(0, i % width - reach); x <= Math.Min(width - 1, i % width + reach); x++)
                    {
                        if (!left[y * width + x]) continue;
                        left[y * width + x] = false;
                        open.Push(y * width + x);
                    }
            }
            largest = Math.Max(largest, size);
        }
        return largest;
    }
}
