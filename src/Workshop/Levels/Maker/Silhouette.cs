namespace Twinsight.Workshop.Levels.Maker;

/// <summary>The cells of the stage that a thing covers.</summary>
internal sealed record Silhouette(SKRectI Box, bool[] Solid, int Area)
{
    public static readonly Silhouette Nothing = new(SKRectI.Empty, [], 0);

    /// <summary>The longer side in pixels of the canvas.</summary>
    public int Size => Math.Max(Box.Width, Box.Height) * Stage.Cell;

    /// <summary>Neither scenery nor a flat thing like a wave.</summary>
    public bool IsThing => Size < 300 && Box.Height * Stage.Cell > 30;

    /// <summary>A string, or a handful of leaves: too thin to look for, and nothing slides along it.</summary>
    public bool IsSparse => Area < 0.15 * Box.Width * Box.Height;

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

    /// <summary>Whether a good part of the smaller of two lies in the other.</summary>
    public bool Overlaps(Silhouette other) => Cells().Count(c => other.Has(c.X, c.Y)) > 0.25 * Math.Min(Area, other.Area);
}
