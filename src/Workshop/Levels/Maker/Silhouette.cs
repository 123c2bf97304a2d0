namespace Twinsight.Workshop.Levels.Maker;

/// <summary>The cells of a <see cref="SceneStructure"/> that a thing covers.</summary>
internal sealed record Silhouette(SKRectI Box, bool[] Solid, int Area)
{
    public static readonly Silhouette Nothing = new(SKRectI.Empty, [], 0);

    /// <summary>The longer side in pixels of the canvas.</summary>
    public int Size => Math.Max(Box.Width, Box.Height) * SceneStructure.Cell;

    /// <summary>Whether this is a separate thing, not scenery or something flat like a wave.</summary>
    public bool IsThing => Size < 300 && (Box.Height * SceneStructure.Cell > 30 || Box.Width < 4 * Box.Height);

    /// <summary>Whether this is too thin to be noticed, or to move something along it: a string, or a handful of leaves.</summary>
    public bool IsSparse => Area < 0.15 * Box.Width * Box.Height;

    /// <summary>Whether this consists mostly of gaps, like sound waves or bubbles, which can't be separated from their source.</summary>
    public bool IsAiry => Area < 0.3 * Box.Width * Box.Height;

    /// <summary>Returns the cells that a thing covers.</summary>
    public static Silhouette Of(Painter painter, Put put) => Of(Draw(painter, put), static pixel => pixel.Alpha >= 128);

    /// <summary>Returns the cells in which two versions of a thing differ.</summary>
    public static Silhouette OfDifference(Painter painter, Put one, Put other)
    {
        var others = Draw(painter, other).Pixels;
        int i = 0;
        return Of(Draw(painter, one), pixel =>
        {
            var o = others[i++];
            return Math.Abs(pixel.Red - o.Red) + Math.Abs(pixel.Green - o.Green) + Math.Abs(pixel.Blue - o.Blue) + Math.Abs(pixel.Alpha - o.Alpha) > 40;
        });
    }

    private static (SKRectI Box, SKColor[] Pixels) Draw(Painter painter, Put put)
    {
        var bounds = put.Matrix.MapRect(painter.BoxOf(put));
        bounds.Intersect(Painter.FullArea);
        var box = new SKRectI((int)MathF.Floor(bounds.Left / SceneStructure.Cell), (int)MathF.Floor(bounds.Top / SceneStructure.Cell),
            (int)MathF.Ceiling(bounds.Right / SceneStructure.Cell), (int)MathF.Ceiling(bounds.Bottom / SceneStructure.Cell));
        if (bounds.IsEmpty || box.IsEmpty) return (SKRectI.Empty, []);
        using var bitmap = new SKBitmap(new SKImageInfo(box.Width, box.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-box.Left, -box.Top);
        canvas.Scale(1f / SceneStructure.Cell);
        painter.DrawPlain(canvas, put);
        return (box, bitmap.Pixels);
    }

    private static Silhouette Of((SKRectI Box, SKColor[] Pixels) picture, Func<SKColor, bool> isSolid)
    {
        var all = new Silhouette(picture.Box, Array.ConvertAll(picture.Pixels, pixel => isSolid(pixel)), 0);
        // Drawings have margins, which are removed here.
        var box = SKRectI.Empty;
        int area = 0;
        foreach (var (x, y) in all.Cells())
        {
            var cell = SKRectI.Create(x, y, 1, 1);
            box = area++ == 0 ? cell : SKRectI.Union(box, cell);
        }
        if (area == 0) return Nothing;
        var solid = new bool[box.Width * box.Height];
        for (int i = 0; i < solid.Length; i++) solid[i] = all.Has(box.Left + i % box.Width, box.Top + i / box.Width);
        return new Silhouette(box, solid, area);
    }

    public bool Has(int x, int y) =>
        x >= Box.Left && x < Box.Right && y >= Box.Top && y < Box.Bottom && Solid[(y - Box.Top) * Box.Width + x - Box.Left];

    public IEnumerable<(int X, int Y)> Cells()
    {
        for (int i = 0; i < Solid.Length; i++)
            if (Solid[i]) yield return (Box.Left + i % Box.Width, Box.Top + i / Box.Width);
    }

    public Silhouette Moved(int right, int down) => this with { Box = SKRectI.Create(Box.Left + right, Box.Top + down, Box.Width, Box.Height) };

    /// <summary>Returns the silhouette with a margin of the given number of cells.</summary>
    public Silhouette Grown(int rim)
    {
        if (Area == 0) return this;
        var box = Box;
        box.Inflate(rim, rim);
        var solid = new bool[box.Width * box.Height];
        int area = 0;
        foreach (var (x, y) in Cells())
            for (int dy = -rim; dy <= rim; dy++)
            {
                // Makes the corners round.
                int reach = (int)MathF.Sqrt(rim * rim - dy * dy), from = (y + dy - box.Top) * box.Width + x - box.Left;
                for (int i = from - reach; i <= from + reach; i++)
                {
                    if (solid[i]) continue;
                    solid[i] = true;
                    area++;
                }
            }
        return new Silhouette(box, solid, area);
    }

    /// <summary>Returns the silhouette with everything that its lines enclose, such as the belly of a fish drawn in chalk.</summary>
    public Silhouette Filled()
    {
        // One empty cell on every side connects everything that lies outside.
        var frame = Box;
        frame.Inflate(1, 1);
        bool[] outside = new bool[frame.Width * frame.Height];
        var open = new Stack<(int X, int Y)>([(frame.Left, frame.Top)]);
        while (open.TryPop(out var at))
        {
            if (!frame.Contains(at.X, at.Y) || Has(at.X, at.Y)) continue;
            ref bool isKnown = ref outside[(at.Y - frame.Top) * frame.Width + at.X - frame.Left];
            if (isKnown) continue;
            isKnown = true;
            foreach (int way in (int[])[-1, 1])
            {
                open.Push((at.X + way, at.Y));
                open.Push((at.X, at.Y + way));
            }
        }
        bool[] solid = [.. Solid.Select((_, i) => !outside[(i / Box.Width + 1) * frame.Width + i % Box.Width + 1])];
        return this with { Solid = solid, Area = solid.Count(static isSolid => isSolid) };
    }

    /// <summary>Whether the thing is drawn in lines, with the background visible between them.</summary>
    public bool IsOutline => Filled().Area > 1.2 * Area;

    public bool Touches(Silhouette other) => Cells().Any(c => other.Has(c.X, c.Y));

    /// <summary>Whether more than a quarter of the smaller silhouette lies in the other one.</summary>
    public bool Overlaps(Silhouette other) => Cells().Count(c => other.Has(c.X, c.Y)) > 0.25 * Math.Min(Area, other.Area);
}
