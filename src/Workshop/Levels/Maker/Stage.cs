namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Which thing of a picture covers which, and what each stands on.</summary>
internal sealed class Stage
{
    /// <summary>Pixels of the canvas in a cell of the stage.</summary>
    public const int Cell = 2;

    private const int Solid = 128;

    private readonly Painter _painter;
    private readonly IReadOnlyList<Put> _puts;
    private readonly Silhouette[] _silhouettes;

    public Stage(Scene scene, Painter painter)
    {
        _painter = painter;
        _puts = scene.Puts;
        _silhouettes = new Silhouette[_puts.Count];
        Parallel.For(0, _puts.Count, i => _silhouettes[i] = Cut(_puts[i]));
    }

    /// <summary>Whether nothing that is painted later covers a cell of a thing.</summary>
    public bool IsOpen(int thing, int x, int y)
    {
        for (int i = _puts.Count - 1; i > thing; i--)
            if (!_puts[i].IsGuest && _silhouettes[i].Has(x, y)) return false;
        return true;
    }

    public Silhouette this[int thing] => _silhouettes[thing];

    /// <summary>The thing that a player sees at a place, of those painted before <paramref name="below"/>; -1 for none.</summary>
    public int At(int x, int y, int below)
    {
        for (int i = below - 1; i >= 0; i--)
            if (!_puts[i].IsGuest && _silhouettes[i].Has(x, y)) return i;
        return -1;
    }

    /// <summary>The solid part of a thing; nothing for light, shadow and mist.</summary>
    public Silhouette Cut(Put put)
    {
        if (put.Blend != SKBlendMode.SrcOver || put.Look.Opacity < 0.5f || put.Drawing == "shadow") return Silhouette.Nothing;
        return Read(put, (pixels, i) => pixels[i + 3] >= Solid);
    }

    /// <summary>Where two looks of a thing differ.</summary>
    public Silhouette Compare(Put one, Put other)
    {
        var bytes = Array.Empty<byte>();
        Read(one, (pixels, i) =>
        {
            if (bytes.Length == 0) bytes = pixels.ToArray();
            return false;
        });
        return Read(other, (pixels, i) => Math.Abs(pixels[i] - bytes[i]) + Math.Abs(pixels[i + 1] - bytes[i + 1]) + Math.Abs(pixels[i + 2] - bytes[i + 2]) + Math.Abs(pixels[i + 3] - bytes[i + 3]) > 40);
    }

    private delegate bool Test(Span<byte> pixels, int pixel);

    private Silhouette Read(Put put, Test test)
    {
        var bounds = put.Matrix.MapRect(_painter.BoxOf(put));
        bounds.Intersect(Painter.Full);
        if (bounds.IsEmpty) return Silhouette.Nothing;
        var box = new SKRectI((int)MathF.Floor(bounds.Left / Cell), (int)MathF.Floor(bounds.Top / Cell), (int)MathF.Ceiling(bounds.Right / Cell), (int)MathF.Ceiling(bounds.Bottom / Cell));
        using var bitmap = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear(SKColors.Transparent);
            canvas.Translate(-box.Left, -box.Top);
            canvas.Scale(1f / Cell);
            _painter.DrawPlain(canvas, put);
        }
        var solid = new bool[box.Width * box.Height];
        var pixels = bitmap.GetPixelSpan();
        int area = 0;
        for (int y = 0; y < box.Height; y++)
            for (int x = 0; x < box.Width; x++)
                if (solid[y * box.Width + x] = test(pixels, y * bitmap.RowBytes + x * 4)) area++;
        return new Silhouette(box, solid, area);
    }
}

/// <summary>The cells that a thing covers.</summary>
internal sealed record Silhouette(SKRectI Box, bool[] Solid, int Area)
{
    public static readonly Silhouette Nothing = new(SKRectI.Empty, [], 0);

    public bool Has(int x, int y) =>
        x >= Box.Left && x < Box.Right && y >= Box.Top && y < Box.Bottom && Solid[(y - Box.Top) * Box.Width + x - Box.Left];
}
