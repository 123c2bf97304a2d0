namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Paints a change as players would see it, and measures whether it is a good difference.</summary>
public sealed class Judge
{
    private readonly Scene _scene;
    private readonly Painter _painter;
    private readonly Stage _stage;

    public Judge(Scene scene)
    {
        _scene = scene;
        _painter = new Painter(scene);
        _painter.Preload();
        _stage = new Stage(scene, _painter);
    }

    public List<Verdict> All()
    {
        var changes = new Ideas(_scene, _painter, _stage).All();
        var verdicts = new Verdict[changes.Count];
        Parallel.For(0, changes.Count, i => verdicts[i] = Try(changes[i]));
        return [.. verdicts];
    }

    private static int Size(Silhouette s) => Math.Max(s.Box.Width, s.Box.Height) * Stage.Cell;

    // What can be told from the silhouettes alone.
    private string Misplaced(Change change)
    {
        if (change.Kind is "colour" or "detail") return "";
        int i = change.Thing;
        var before = _stage[i];
        var after = change.After.Count == 0 ? Silhouette.Nothing : _stage.Cut(change.After[^1]);
        int hiddenBefore = 0, hiddenAfter = 0;
        var covered = new Dictionary<int, int>();
        bool exposesFoot = false;
        var feet = new Dictionary<(int, int), int>();
        for (int k = 0; k < i; k++)
            if (Size(_stage[k]) is > 0 and < 420 && !_scene.Puts[k].IsGuest) feet.TryAdd(((int)_scene.Puts[k].Matrix.TransX / Stage.Cell, (int)_scene.Puts[k].Matrix.TransY / Stage.Cell - 2), k);
        for (int y = before.Box.Top; y < before.Box.Bottom; y++)
            for (int x = before.Box.Left; x < before.Box.Right; x++)
            {
                if (!before.Has(x, y)) continue;
                if (!_stage.IsOpen(i, x, y)) hiddenBefore++;
                else if (!after.Has(x, y) && feet.TryGetValue((x, y), out int k) && _stage[k].Has(x, y)) exposesFoot = true;
            }
        if (exposesFoot) return "foot";
        if (after.Area == 0) return "";
        for (int y = after.Box.Top; y < after.Box.Bottom; y++)
            for (int x = after.Box.Left; x < after.Box.Right; x++)
            {
                if (!after.Has(x, y)) continue;
                if (!_stage.IsOpen(i, x, y)) hiddenAfter++;
                else if (!before.Has(x, y) && _stage.At(x, y, i) is >= 0 and var k && Size(_stage[k]) < 300) covered[k] = covered.GetValueOrDefault(k) + 1;
            }
        if (hiddenAfter / (float)after.Area > hiddenBefore / (float)before.Area + 0.12f) return "behind";
        foreach (var (k, area) in covered)
            if (area > 0.1f * after.Area || area > 0.25f * _stage[k].Area) return "collides";
        // What shrinks behind something else loses the ground.
        if (change.Kind == "bigger" && after.Area < before.Area && hiddenBefore > 0.2f * before.Area) return "hidden";
        return "";
    }

    // The ground under a thing's feet, or the wall around its hook, must look the same at the new place.
    private bool IsSameGround(Change change)
    {
        var before = change.Before[^1].Matrix;
        var after = change.After[^1].Matrix;
        int width = Math.Max(24, _stage[change.Thing].Box.Width);
        var one = Rows(change, SKRectI.Create((int)before.TransX - width / 2, (int)before.TransY - 16, width, 30));
        var other = Rows(change, SKRectI.Create((int)after.TransX - width / 2, (int)after.TransY - 16, width, 30));
        for (int y = 0; y < one.Length; y++)
            if (Sprite.ContrastOf(one[y].Blue - other[y].Blue, one[y].Green - other[y].Green, one[y].Red - other[y].Red) > 40) return false;
        return true;
    }

    // A thing in a cupboard must not grow over the board above it.
    private bool HasRoomAbove(Change change)
    {
        var before = _stage[change.Thing].Box;
        var after = _stage.Cut(change.After[^1]).Box;
        if (after.Top >= before.Top) return true;
        var at = change.Before[^1].Matrix;
        int support = _stage.At((int)at.TransX / Stage.Cell, (int)at.TransY / Stage.Cell, change.Thing);
        if (support < 0 || Size(_stage[support]) > 800) return true;
        int width = Math.Max(12, before.Width);
        var rows = Rows(change, SKRectI.Create(before.MidX * Stage.Cell - width / 2, after.Top * Stage.Cell, width, (before.Top - after.Top) * Stage.Cell + 20));
        for (int y = 0; y < rows.Length; y++)
            if (Sprite.ContrastOf(rows[y].Blue - rows[^1].Blue, rows[y].Green - rows[^1].Green, rows[y].Red - rows[^1].Red) > 40) return false;
        return true;
    }

    private SKColor[] Rows(Change change, SKRectI area)
    {
        area.Intersect(Painter.Full);
        if (area.IsEmpty) return [];
        using var picture = _painter.Paint(area, _scene.Puts.Where(p => !p.IsGuest && !change.Before.Contains(p)));
        var rows = new SKColor[area.Height];
        for (int y = 0; y < rows.Length; y++)
        {
            int r = 0, g = 0, b = 0;
            for (int x = 0; x < area.Width; x++)
            {
                var c = picture.GetPixel(x, y);
                r += c.Red;
                g += c.Green;
                b += c.Blue;
            }
            rows[y] = new SKColor((byte)(r / area.Width), (byte)(g / area.Width), (byte)(b / area.Width));
        }
        return rows;
    }

    private Verdict Try(Change change)
    {
        string misplaced = Misplaced(change);
        if (misplaced == "" && change.Kind == "moved" && !IsSameGround(change)) misplaced = "ground";
        if (misplaced == "" && change.Kind == "bigger" && !HasRoomAbove(change)) misplaced = "board";
        if (misplaced != "") return new Verdict(change.ToString(), change.Kind, default, 0, 0, misplaced, null, null);
        var area = SKRect.Empty;
        foreach (var put in change.Before.Concat(change.After))
        {
            var bounds = _painter.Bounds(put);
            if (area.IsEmpty) area = bounds;
            else area.Union(bounds);
        }
        area.Inflate(12, 12);
        var pixels = SKRectI.Ceiling(area);
        pixels.Intersect(Painter.Full);
        if (pixels.Width < 20 || pixels.Height < 20) return new Verdict(change.ToString(), change.Kind, default, 0, 0, "outside", null, null);
        using var with = _painter.Paint(pixels, change.With(_scene));
        using var without = _painter.Paint(pixels, change.Without(_scene));
        Sprite sprite;
        try
        {
            sprite = Sprite.Cut(new Difference("x", 'A', change.Kind), pixels, with, without);
        }
        catch (InvalidDataException)
        {
            return new Verdict(change.ToString(), change.Kind, default, 0, 0, "nothing", null, null);
        }
        var box = sprite.Box;
        string fault =
            Math.Min(box.Width, box.Height) < 45 ? "small" :
            Math.Max(box.Width, box.Height) > (change.Kind == "moved" ? 170 : 230) ? "large" :
            sprite.Changed < 900 ? "few" :
            sprite.Contrast < 40 ? "faint" :
            box.Left < 10 || box.Top < 10 || box.Right > 1590 || box.Bottom > 890 ? "edge" :
            ColourBlindEyes.Losing(with, without) is { } eyes ? eyes.Name : "";
        sprite.Bitmap.Dispose();
        double loud = Loudness.Of(with, without);
        if (fault == "" && loud < 16) fault = "quiet";
        if (fault == "" && loud > 55) fault = "loud";
        if (fault != "") return new Verdict(change.ToString(), change.Kind, box, sprite.Changed, sprite.Contrast, fault, null, null);
        // For the makers' eyes: some surroundings.
        var view = SKRectI.Create(box.MidX - 130, box.MidY - 130, 260, 260);
        view.Offset(Math.Max(0, -view.Left) - Math.Max(0, view.Right - 1600), Math.Max(0, -50 - view.Top) - Math.Max(0, view.Bottom - 950));
        return new Verdict(change.ToString(), change.Kind, box, sprite.Changed, sprite.Contrast, "", _painter.Paint(view, change.Without(_scene)), _painter.Paint(view, change.With(_scene)))
        { Thing = _scene.Puts[change.Thing].Drawing, View = view, Loudness = loud };
    }
}

public sealed record Verdict(string Change, string Kind, SKRectI Box, int Changed, double Contrast, string Fault, SKBitmap? Before, SKBitmap? After)
{
    public string Thing { get; init; } = "";
    public SKRectI View { get; init; }
    public double Loudness { get; init; }
}
