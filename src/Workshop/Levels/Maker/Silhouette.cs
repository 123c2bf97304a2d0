namespace Twinsight.Workshop.Levels.Maker;

/// <summary>The cells of the stage that a thing covers.</summary>
internal sealed record Silhouette(SKRectI Box, bool[] Solid, int Area)
{
    public static readonly Silhouette Nothing = new(SKRectI.Empty, [], 0);

    /// <summary>The longer side in pixels of the canvas.</summary>
    public int Size => Math.Max(Box.Width, Box.Height) * Stage.Cell;

    /// <summary>Neither scenery nor a flat thing like a wave.</summary>
    public bool IsThing => Size < 300 && (Box.Height * Stage.Cell > 30 || Box.Width < 4 * Box.Height);

    /// <summary>A string, or a handful of leaves: too thin to look for, and nothing slides along it.</summary>
    public bool IsSparse => Area < 0.15 * Box.Width * Box.Height;

    /// <summary>Mostly air, like sound and bubbles: it belongs where it comes from.</summary>
    public bool IsAiry => Area < 0.3 * Box.Width * Box.Height;

    public static Silhouette Of((SKRectI Box, SKColor[] Pixels) picture, Func<SKColor, bool> isSolid)
    {
        var all = new Silhouette(picture.Box, Array.ConvertAll(picture.Pixels, pixel => isSolid(pixel)), 0);
        // Drawings have room around them.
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

    /// <summary>The same with a rim of so many cells.</summary>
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
                // Round corners.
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

    /// <summary>Whether a good part of the smaller of two lies in the other.</summary>
    public bool Overlaps(Silhouette other) => Cells().Count(c => other.Has(c.X, c.Y)) > 0.25 * Math.Min(Area, other.Area);
}
