namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Decides whether a change makes a good difference: first by the silhouettes of the things, then by measuring the painted pictures.</summary>
public sealed class Judge
{
    // The allowed range of loudness, in which the differences drawn by hand lie too. Louder ones are found at first glance.
    private const int Quietest = 11, Loudest = 52;

    // The minimum loudness of a changed thing against the background behind it.
    private const int LeastClear = 15;

    // The maximum loudness of a changed colour, which players notice first, and the lower maximum for floating things, which have nothing around them.
    private const int LoudestColour = 39, LoudestColourAfloat = 25;

    // The minimum chance that players find a difference, in percent. Harder ones are no fun.
    private const int LeastEase = 35;

    // Most players overlook mirrored and small things, so these limits are stricter than for drawn levels.
    private const int LeastMirrorVisibility = 51, LeastContrast = 100;

    // The minimum size of a colour change: its pixels in a small window, multiplied by the distance between the old and the new hue. Players find a smaller
    // change only if they compare the pictures closely.
    private const int LeastRecoloured = 24;

    // The minimum loudness of a mirrored thing. Players don't remember which way a less noticeable thing faced.
    private const int QuietestMirrored = 25;

    // Players don't count four or more equal things, so one of them may only be missing if it leaves a noticeable gap.
    private const int Many = 4, LeastOfMany = 24;

    // How much more of a changed thing may be hidden than before, as a share of the thing: a beak or a tail, but no more.
    private const double MostHiddenShare = 0.03;

    // Colours of the ground with less contrast than this count as equal.
    private const double SameGround = 40;

    private readonly Scene _scene;
    private readonly Painter _painter;
    private readonly Stage _stage;
    private readonly Bustle _bustle;

    public Judge(Scene scene)
    {
        _scene = scene;
        _painter = new Painter(scene);
        _painter.Preload();
        _stage = new Stage(scene, _painter);
        using var picture = _painter.Paint(Painter.FullArea, scene.Puts.Where(p => !p.IsGuest));
        _bustle = new Bustle(picture);
    }

    /// <summary>Returns every possible change with its fault; null for a good one.</summary>
    public IReadOnlyList<(Change Change, string? Fault)> All()
    {
        var ideas = new PossibleChanges(_scene, _painter, _stage).All();
        var verdicts = new (Change, string?)[ideas.Count];
        Parallel.For(0, ideas.Count, i => verdicts[i] = FindMisplacement(ideas[i]) is { } fault ? (ideas[i], fault) : Measure(ideas[i]));
        return verdicts;
    }

    public static IReadOnlyList<Change> SelectGood(IEnumerable<(Change Change, string? Fault)> verdicts) =>
        [.. verdicts.Where(v => v.Fault is null).Select(v => v.Change)];

    /// <summary>Paints a part of the picture with or without a change.</summary>
    public SKBitmap Paint(Change change, SKRectI area, bool with) =>
        _painter.Paint(area, with ? change.GetThingsAfter(_scene) : change.GetThingsBefore(_scene));

    // Finds the faults that can be detected without painting the whole scene.
    private string? FindMisplacement(Change change)
    {
        int i = change.Thing;
        if (_scene.Puts[i].IsGuest && _stage.FindObjection(i) is { } objection) return objection;
        bool stays = change.After is [.., var same] && same.File == change.Before[^1].File && same.Matrix == change.Before[^1].Matrix;
        if (stays) return FindSizeFault(Silhouette.OfDifference(_painter, change.Before[^1], change.After[^1]).Cells().Where(c => _stage.IsOpen(i, c.X, c.Y)));

        Silhouette before = _stage[i], after = change.After.Count == 0 ? Silhouette.Nothing : _stage.FindSolidPart(change.After[^1]);
        var openBefore = before.Cells().Where(c => _stage.IsOpen(i, c.X, c.Y)).ToList();
        var openAfter = after.Cells().Where(c => _stage.IsOpen(i, c.X, c.Y)).ToList();
        if (FindSizeFault(openBefore.Concat(openAfter)) is { } fault) return fault;

        // Figures behind a thing may not have been drawn down to their feet.
        for (int k = 0; k < i; k++)
        {
            if (_scene.Puts[k].IsGuest || _stage[k].Size > 420 || _stage[k].Box.Height * Stage.Cell < 60) continue;
            var (x, y) = Stage.Foot(_scene.Puts[k]);
            y -= 2;
            if (before.Has(x, y) && !after.Has(x, y) && _stage[k].Has(x, y) && _stage.IsOpen(i, x, y))
                return $"shows the feet of the {_scene.Puts[k].Drawing} behind it";
        }
        if (change.Kind is "missing" or "moved"
            && _scene.Puts.Any(p => p.Drawing == "shadow" && !p.IsGuest && !change.Before.Contains(p) && _stage.IsUnder(p, i)))
            return "leaves its shadow behind";
        if (after.Area == 0) return null;

        double hidden = 1 - openBefore.Count / (double)before.Area;
        if (1 - openAfter.Count / (double)after.Area > hidden + MostHiddenShare) return "is hidden by the things in front";
        if (change.Kind == "bigger" && after.Area < before.Area && hidden > 0.2) return "becomes smaller behind another thing";
        if (_stage.FindCoveredThing(i, after, before) is >= 0 and var covered) return $"covers the {_scene.Puts[covered].Drawing}";
        if (_stage.FindTouchedThing(i, after, before) is >= 0 and var touched) return $"touches the {_scene.Puts[touched].Drawing}";
        if (change.Kind == "moved" && !HasSimilarGround(change) && !_stage.IsOnLedge(i, after)) return "has nothing to stand on at its new place";
        if (change.Kind == "bigger" && !HasRoomAbove(change, before.Box, after.Box)) return "has no room above for its new size";
        return null;
    }

    // Rejects only clear cases, because the painted picture is measured exactly later.
    private static string? FindSizeFault(IEnumerable<(int X, int Y)> cells)
    {
        int left = int.MaxValue, top = int.MaxValue, right = 0, bottom = int.MinValue;
        foreach (var (x, y) in cells) (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        if (left == int.MaxValue) return "is invisible";
        int width = (right - left) * Stage.Cell, height = (bottom - top) * Stage.Cell;
        return Math.Min(width, height) < LevelRules.SmallestSide - 12
            ? "is too small"
            : Math.Max(width, height) > LevelRules.LargestSide + 12 ? "is too large" : null;
    }

    // Whether the ground below a standing thing, or the wall around a hanging one, looks the same at the new place.
    private bool HasSimilarGround(Change change)
    {
        int width = Math.Max(24, _stage[change.Thing].Box.Width);
        SKColor[] Ground(Put put) => GetRowColours(change, SKRectI.Create((int)put.Matrix.TransX - width / 2, (int)put.Matrix.TransY - 16, width, 30));
        SKColor[] here = Ground(change.Before[^1]), there = Ground(change.After[^1]);
        return here.Length == there.Length && here.Zip(there).All(rows => AreSimilar(rows.First, rows.Second));
    }

    // Whether a thing on a shelf can grow without covering the board above it.
    private bool HasRoomAbove(Change change, SKRectI before, SKRectI after)
    {
        int support = _stage.FindSupport(change.Thing);
        if (after.Top >= before.Top || support < 0 || _stage[support].Size > 800) return true;
        var rows = GetRowColours(
            change, SKRectI.Create(before.Left * Stage.Cell, after.Top * Stage.Cell, before.Width * Stage.Cell, (before.Top - after.Top) * Stage.Cell + 20));
        return rows.All(row => AreSimilar(row, rows[^1]));
    }

    private static bool AreSimilar(SKColor a, SKColor b) => Sprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red) < SameGround;

    // Returns the average colour of each row behind a thing.
    private SKColor[] GetRowColours(Change change, SKRectI area)
    {
        area.Intersect(Painter.FullArea);
        if (area.Width < 1 || area.Height < 1) return [];
        using var picture = _painter.Paint(area, change.GetOtherThings(_scene));
        return [.. picture.Pixels.Chunk(area.Width)
            .Select(row => new SKColor((byte)row.Average(c => c.Red), (byte)row.Average(c => c.Green), (byte)row.Average(c => c.Blue)))];
    }

    private (Change, string?) Measure(Change change)
    {
        var area = Area(change);
        if (area.Width < 1 || area.Height < 1) return (change, "is outside the picture");
        using SKBitmap with = _painter.Paint(area, change.GetThingsAfter(_scene)), without = _painter.Paint(area, change.GetThingsBefore(_scene));
        Sprite sprite;
        try
        {
            sprite = Sprite.Cut(new Difference("it", 'A', change.Kind), area, with, without);
        }
        catch (InvalidDataException)
        {
            return (change, "changes nothing");
        }
        using var pixels = sprite.Bitmap;
        double loudness = Loudness.Of(with, without);
        change = change with { Box = sprite.Box, Loudness = (int)loudness,
            Ease = Ease.Estimate(change.Kind, loudness, _bustle.MeasureAround(sprite.Box), sprite.Box) };

        var complaints = new List<string>();
        LevelRules.CheckSprite(sprite, complaints);
        if (complaints.Count > 0) return (change, complaints[0]["it ".Length..]);
        if (change.Kind == "moved" && LevelRules.FindMoveFault(sprite.Box, change.Before[^1], change.After[^1]) is { } fault) return (change, fault);
        if (ColourBlindEyes.FindBlindTo(with, without) is { } eyes) return (change, $"is invisible to players with {eyes.Name}");
        if (change.Loudness < Quietest) return (change, "changes too little");
        if (change.Loudness > (change.Kind != "colour" ? Loudest : _stage.GetPosture(change.Thing) == Posture.Afloat ? LoudestColourAfloat : LoudestColour))
            return (change, "changes too much");
        if (change.Ease < LeastEase) return (change, "is too hard to notice in its surroundings");
        if (change.Kind == "missing" && loudness < LeastOfMany && _scene.Puts.Count(put => !put.IsGuest && put.File == change.Before[^1].File) >= Many)
            return (change, "is one of many similar things");
        if (change.After.Count > 0 && FindGroundFault(change, sprite.Box) is { } merged) return (change, merged);
        if (change.Kind == "colour" && Recolouring.Of(Glimpse.Of(with), Glimpse.Of(without)).Whole < LeastRecoloured)
            return (change, "has nearly the same colours at a glance");
        if (change.Kind == "mirrored" && loudness < QuietestMirrored) return (change, "changes too little when mirrored");
        var fairness = new Fairness(
            _painter, area, [.. change.GetThingsAfter(_scene)], [.. change.GetThingsBefore(_scene)],
            put => change.Before.Contains(put) || change.After.Contains(put))
        {
            LeastMirrorVisibility = LeastMirrorVisibility,
            LeastContrast = LeastContrast,
        };
        return (change, fairness.FindSpriteFault(sprite, with, without));
    }

    private SKRectI Area(Change change)
    {
        var area = change.Before.Concat(change.After).Select(_painter.Bounds).Aggregate(SKRect.Union);
        area.Inflate(12, 12);
        var pixels = SKRectI.Ceiling(area);
        pixels.Intersect(Painter.FullArea);
        return pixels;
    }

    // Returns a fault if the changed thing doesn't stand out from the background, because it would seem to be missing.
    private string? FindGroundFault(Change change, SKRectI area)
    {
        using SKBitmap with = _painter.Paint(area, change.GetThingsAfter(_scene)), empty = _painter.Paint(area, change.GetOtherThings(_scene));
        return Loudness.Of(with, empty) < LeastClear
            ? "can hardly be distinguished from the background"
            : ColourBlindEyes.FindBlindTo(with, empty) is { } eyes ? $"can't be distinguished from the background by players with {eyes.Name}" : null;
    }
}
