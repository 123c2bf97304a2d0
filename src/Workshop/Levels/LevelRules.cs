namespace Twinsight.Workshop.Levels;

/// <summary>The rules for levels that a program can check. art/levels/README.md lists all rules.</summary>
public static class LevelRules
{
    private const int Count = 12;

    // The minimum number of kinds of differences; few pictures have many things that can be mirrored or moved.
    internal const int FewestKinds = 4;

    /// <summary>The names of the picture's fields, by the numbers of <see cref="FieldOf"/>.</summary>
    internal static readonly string[] FieldNames = ["upper left", "upper middle", "upper right", "lower left", "lower middle", "lower right"];

    internal const int SmallestSide = 45;
    internal const int LargestSide = 230;
    private const int LargestMove = 200;

    // The minimum distance of a moved thing, as a share of the width or height that both places take together. One half would be the thing's own size, without
    // a gap and without its shadow.
    private const double MinMove = 0.45;

    // The minimum vertical distance of a moved thing. A purely horizontal move looks like a printing error, because players don't remember where a thing was
    // between its neighbours.
    internal const int MinVerticalMove = 60;

    // A thing in another size is the least interesting difference to find. So there are few of them, and each must be obvious and not among too many similar
    // things.
    internal const int MaxBigger = 2, Crowd = 6;
    private const double MinGrowth = 1.39;

    private const int FewestPixels = 900;
    private const double FaintestContrast = 40;

    // If a drawing leaves its viewBox, the error is visible within this distance.
    private const int Around = 24;

    // The minimum number of changed pixels multiplied by their contrast: small differences must be strong, faint ones large.
    private const double FewestTimesFaintest = 70_000;

    /// <summary>Returns a sentence for each broken rule.</summary>
    public static List<string> Check(PaintedLevel level)
    {
        var complaints = new List<string>();
        CheckNames(level.Scene.Differences, complaints);
        for (int i = 0; i < level.Sprites.Count; i++)
        {
            CheckSprite(level.Sprites[i], complaints);
            CheckVisibility(level, i, complaints);
            if (level.Sprites[i].Difference.Kind == "moved" && FindMoveFault(level, i) is { } fault)
                complaints.Add($"{level.Sprites[i].Difference.Name} {fault}");
        }
        CheckSizes(level.Scene, complaints);
        CheckSpread(level.Sprites, complaints);
        TapRules.Check(level, complaints);
        LikenessRules.Check(level, complaints);
        if (!level.Scene.Puts.Any(p => Path.GetFileNameWithoutExtension(p.File) == "hedgehog")) complaints.Add("the hedgehog is missing");
        foreach (char side in "AB") CheckLayers(level, side, complaints);
        foreach (var drawing in level.Scene.Puts.GroupBy(p => p.File)) complaints.AddRange(DrawingRules.Check(level.Painter, drawing));
        return complaints;
    }

    private static void CheckNames(IReadOnlyList<Difference> differences, List<string> complaints)
    {
        if (differences.Count != Count) complaints.Add($"{differences.Count} differences instead of {Count}");
        foreach (var same in differences.GroupBy(d => d.Name).Where(g => g.Count() > 1)) complaints.Add($"{same.Count()} differences are named {same.Key}");
        for (int i = 1; i <= differences.Count; i++)
            if (differences.Count(d => d.Name.EndsWith($"_{i}", StringComparison.Ordinal)) != 1) complaints.Add($"not exactly one difference ends in _{i}");
        int a = differences.Count(d => d.Side == 'A'), kinds = differences.DistinctBy(d => d.Kind).Count();
        if (a < 4 || differences.Count - a < 4) complaints.Add($"picture A has {a} differences and picture B {differences.Count - a}: aim at six each");
        if (kinds < FewestKinds) complaints.Add($"only {kinds} kinds of differences: use at least {FewestKinds}");
    }

    internal static void CheckSprite(DifferenceSprite sprite, List<string> complaints)
    {
        var box = sprite.Box;
        void Complain(string what) => complaints.Add(
            $"{sprite.Difference.Name} {what} (box {box.Left},{box.Top} {box.Width}x{box.Height}, {sprite.Changed} px changed, contrast {sprite.Contrast:f0})");
        if (Math.Min(box.Width, box.Height) < SmallestSide) Complain($"is smaller than {SmallestSide} px");
        if (Math.Max(box.Width, box.Height) > LargestSide) Complain($"is larger than {LargestSide} px");
        if (sprite.Changed < FewestPixels) Complain("changes too few pixels");
        if (sprite.Contrast < FaintestContrast) Complain("is too faint");
        else if (sprite.Changed * sprite.Contrast < FewestTimesFaintest) Complain("is too faint for its size");
        if (box.Left < 10 || box.Top < 10 || box.Right > 1590 || box.Bottom > 890) Complain("is too close to the edge");
    }

    private static void CheckVisibility(PaintedLevel level, int difference, List<string> complaints)
    {
        var sprite = level.Sprites[difference];
        using var without = level.CopyWithout(sprite);
        using var with = without.Copy();
        using (var canvas = new SKCanvas(with)) canvas.DrawBitmap(sprite.Bitmap, 0, 0, SKSamplingOptions.Default);
        if (ColourBlindness.FindBlindTo(with, without) is { } blindness)
            complaints.Add($"{sprite.Difference.Name} is invisible to players with {blindness.Name} ({blindness.Contrast(with, without):f1} of 100)");
        if (FairnessRules.FindFault(level, difference) is { } fault) complaints.Add($"{sprite.Difference.Name} {fault}");
    }

    private static void CheckSizes(Scene scene, List<string> complaints)
    {
        var bigger = scene.Differences.Index().Where(difference => difference.Item.Kind == "bigger").ToList();
        if (bigger.Count > MaxBigger) complaints.Add($"{bigger.Count} things are only bigger or smaller: use at most {MaxBigger}");
        foreach (var (i, difference) in bigger)
        {
            var sizes = scene.Puts.Where(put => put.Difference == i && put.Drawing != "shadow").Select(put => put.Matrix.MapRadius(1)).ToList();
            float growth = sizes.Max() / sizes.Min();
            if (growth < MinGrowth) complaints.Add($"{difference.Name} is {growth:f2} times as big, which is hard to notice: make it 1.5 times as big");
            int others = scene.Puts.Count(put => put.Difference < 0 && scene.Puts.Any(it => it.Difference == i && it.File == put.File));
            if (others >= Crowd) complaints.Add($"{difference.Name} is one of {others + 1} similar things, whose sizes players don't remember");
        }
    }

    private static string? FindMoveFault(PaintedLevel level, int difference)
    {
        var puts = level.Scene.Puts.Where(put => put.Difference == difference && put.Drawing != "shadow").ToList();
        return puts.FindLast(put => !put.New) is { } before && puts.FindLast(put => put.New) is { } after
            ? FindMoveFault(level.Sprites[difference].Box, before, after)
            : null;
    }

    /// <summary>
    /// Returns what is wrong with a moved thing; null if nothing is. The game's mark is placed midway between both places, and its ring should enclose both.
    /// </summary>
    /// <param name="both">The area that changes at both places together, including light and shadow.</param>
    internal static string? FindMoveFault(SKRectI both, Put before, Put after)
    {
        float right = Math.Abs(after.Matrix.TransX - before.Matrix.TransX), down = Math.Abs(after.Matrix.TransY - before.Matrix.TransY);
        return Math.Max(both.Width, both.Height) > LargestMove
            ? $"moves too far: both places together take {both.Width}x{both.Height} px instead of {LargestMove}"
            : right < MinMove * both.Width && down < MinMove * both.Height ? "moves by less than its own size, which is too little to notice"
            : down < MinVerticalMove ? $"moves by only {down:f0} px up or down, which looks like a printing error: use at least {MinVerticalMove}" : null;
    }

    private static void CheckSpread(IReadOnlyList<DifferenceSprite> sprites, List<string> complaints)
    {
        for (int i = 0; i < sprites.Count; i++)
            for (int j = 0; j < i; j++)
                if (sprites[i].Box.IntersectsWith(sprites[j].Box)) complaints.Add($"{sprites[i].Difference.Name} and {sprites[j].Difference.Name} overlap");
        var fields = new int[6];
        foreach (var sprite in sprites) fields[FieldOf(sprite.Box)]++;
        for (int i = 0; i < fields.Length; i++)
            if (fields[i] == 0) complaints.Add($"the {FieldNames[i]} of the picture has no difference");
    }

    /// <summary>
    /// Returns which of the picture's six fields (three columns, two rows) contains the centre of a box. In a mirrored picture, it is the opposite one.
    /// </summary>
    internal static int FieldOf(SKRectI box) =>
        Math.Clamp((box.Left + box.Right) * 3 / (2 * Painter.FullArea.Width), 0, 2) + 3 * Math.Clamp(box.MidY * 2 / 900, 0, 1);

    // Checks that the sprites on the background look the same as the scene painted at once. Other areas don't change.
    private static void CheckLayers(PaintedLevel level, char side, List<string> complaints)
    {
        using var layered = level.CreatePicture(side);
        for (int d = 0; d < level.Sprites.Count; d++)
        {
            var area = level.Painter.DifferenceArea(d);
            area.Inflate(Around, Around);
            area.Intersect(Painter.FullArea);
            using var direct = level.Painter.Paint(area, i => level.Scene.Differences[i].Side == side);
            area.Offset(0, -Painter.FullArea.Top);
            using var part = new SKBitmap();
            layered.ExtractSubset(part, area);
            int unlike = CountChangedPixels(direct, part);
            // Some edges look slightly different when another area is painted.
            if (unlike > 100)
                complaints.Add($"picture {side} looks different in {unlike} px around {level.Scene.Differences[d].Name} when its differences are drawn over the background: does a drawing reach outside its viewBox?");
        }
    }

    private static unsafe int CountChangedPixels(SKBitmap one, SKBitmap other)
    {
        int unlike = 0;
        for (int y = 0; y < one.Height; y++)
        {
            byte* p = (byte*)one.GetPixels() + y * one.RowBytes, q = (byte*)other.GetPixels() + y * other.RowBytes;
            for (int x = 0; x < one.Width; x++, p += 4, q += 4)
                if (Math.Abs(p[0] - q[0]) + Math.Abs(p[1] - q[1]) + Math.Abs(p[2] - q[2]) > 40) unlike++;
        }
        return unlike;
    }
}
