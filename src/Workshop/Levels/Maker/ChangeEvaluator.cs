namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Decides whether a change makes a good difference: first by the silhouettes of the things, then by measuring the painted pictures.</summary>
public sealed class ChangeEvaluator
{
    // The allowed range of noticeability, in which the differences drawn by hand lie too. More noticeable ones are found at first glance.
    private const int MinNoticeability = 11, MaxNoticeability = 52;

    // The minimum noticeability of a changed thing against the background behind it.
    private const int MinNoticeabilityOnGround = 15;

    // The maximum noticeability of a changed colour, which players notice first, and the lower maximum for floating things, which have nothing around them.
    private const int MaxColourNoticeability = 39, MaxAfloatColourNoticeability = 25;

    // The minimum chance that players find a difference, in percent. Harder ones are no fun.
    private const int MinEase = 35;

    // Most players overlook mirrored and small things, so these limits are stricter than for drawn levels.
    private const int MinMirrorVisibility = 51, MinContrast = 100;

    // The minimum size of a colour change: its pixels in a small window, multiplied by the distance between the old and the new hue. Players find a smaller
    // change only if they compare the pictures closely.
    private const int MinColourChange = 24;

    // The minimum noticeability of a mirrored thing. Players don't remember which way a less noticeable thing faced.
    private const int MinMirroredNoticeability = 25;

    // Players don't count four or more equal things, so one of them may only be missing if it leaves a noticeable gap.
    private const int Many = 4, MinNoticeabilityOfMany = 24;

    // How much more of a changed thing may be hidden than before, as a share of the thing: a beak or a tail, but no more.
    private const double MaxHiddenShare = 0.03;

    // Colours of the ground with less contrast than this count as equal.
    private const double MaxSameGroundContrast = 40;

    private readonly Scene _scene;
    private readonly Painter _painter;
    private readonly SceneStructure _structure;
    private readonly VisualClutter _clutter;

    public ChangeEvaluator(Scene scene)
    {
        _scene = scene;
        _painter = new Painter(scene);
        _painter.Preload();
        _structure = new SceneStructure(scene, _painter);
        using var picture = _painter.Paint(Painter.FullArea, scene.Puts.Where(p => !p.IsGuest));
        _clutter = new VisualClutter(picture);
    }

    /// <summary>Returns every possible change with its fault; null for a good one.</summary>
    public IReadOnlyList<(Change Change, string? Fault)> All()
    {
        var ideas = new PossibleChanges(_scene, _painter, _structure).All();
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
        if (_scene.Puts[i].IsGuest && _structure.FindObjection(i) is { } objection) return objection;
        bool stays = change.After is [.., var same] && same.File == change.Before[^1].File && same.Matrix == change.Before[^1].Matrix;
        if (stays) return FindSizeFault(Silhouette.OfDifference(_painter, change.Before[^1], change.After[^1]).Cells()
            .Where(c => _structure.IsOpen(i, c.X, c.Y)));

        Silhouette before = _structure[i], after = change.After.Count == 0 ? Silhouette.Nothing : _structure.FindSolidPart(change.After[^1]);
        var openBefore = before.Cells().Where(c => _structure.IsOpen(i, c.X, c.Y)).ToList();
        var openAfter = after.Cells().Where(c => _structure.IsOpen(i, c.X, c.Y)).ToList();
        if (FindSizeFault(openBefore.Concat(openAfter)) is { } fault) return fault;

        // Figures behind a thing may not have been drawn down to their feet.
        for (int k = 0; k < i; k++)
        {
            if (_scene.Puts[k].IsGuest || _structure[k].Size > 420 || _structure[k].Box.Height * SceneStructure.Cell < 60) continue;
            var (x, y) = SceneStructure.Foot(_scene.Puts[k]);
            y -= 2;
            if (before.Has(x, y) && !after.Has(x, y) && _structure[k].Has(x, y) && _structure.IsOpen(i, x, y))
                return $"shows the feet of the {_scene.Puts[k].Drawing} behind it";
        }
        if (change.Kind is "missing" or "moved"
            && _scene.Puts.Any(p => p.Drawing == "shadow" && !p.IsGuest && !change.Before.Contains(p) && _structure.IsUnder(p, i)))
            return "leaves its shadow behind";
        if (after.Area == 0) return null;

        double hidden = 1 - openBefore.Count / (double)before.Area;
        if (1 - openAfter.Count / (double)after.Area > hidden + MaxHiddenShare) return "is hidden by the things in front";
        if (change.Kind == "bigger" && after.Area < before.Area && hidden > 0.2) return "becomes smaller behind another thing";
        if (_structure.FindCoveredThing(i, after, before) is >= 0 and var covered) return $"covers the {_scene.Puts[covered].Drawing}";
        if (_structure.FindTouchedThing(i, after, before) is >= 0 and var touched) return $"touches the {_scene.Puts[touched].Drawing}";
        if (change.Kind == "moved" && !HasSimilarGround(change) && !_structure.IsOnLedge(i, after)) return "has nothing to stand on at its new place";
        if (change.Kind == "bigger" && !HasRoomAbove(change, before.Box, after.Box)) return "has no room above for its new size";
        return null;
    }

    // Rejects only clear cases, because the painted picture is measured exactly later.
    private static string? FindSizeFault(IEnumerable<(int X, int Y)> cells)
    {
        int left = int.MaxValue, top = int.MaxValue, right = 0, bottom = int.MinValue;
        foreach (var (x, y) in cells) (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        if (left == int.MaxValue) return "is invisible";
        int width = (right - left) * SceneStructure.Cell, height = (bottom - top) * SceneStructure.Cell;
        return Math.Min(width, height) < LevelRules.SmallestSide - 12
            ? "is too small"
            : Math.Max(width, height) > LevelRules.LargestSide + 12 ? "is too large" : null;
    }

    // Whether the ground below a standing thing, or the wall around a hanging one, looks the same at the new place.
    private bool HasSimilarGround(Change change)
    {
        int width = Math.Max(24, _structure[change.Thing].Box.Width);
        SKColor[] Ground(Put put) => GetRowColours(change, SKRectI.Create((int)put.Matrix.TransX - width / 2, (int)put.Matrix.TransY - 16, width, 30));
        SKColor[] here = Ground(change.Before[^1]), there = Ground(change.After[^1]);
        return here.Length == there.Length && here.Zip(there).All(rows => AreSimilar(rows.First, rows.Second));
    }

    // Whether a thing on a shelf can grow without covering the board above it.
    private bool HasRoomAbove(Change change, SKRectI before, SKRectI after)
    {
        int support = _structure.FindSupport(change.Thing);
        if (after.Top >= before.Top || support < 0 || _structure[support].Size > 800) return true;
        var rows = GetRowColours(
            change, SKRectI.Create(before.Left * SceneStructure.Cell, after.Top * SceneStructure.Cell, before.Width * SceneStructure.Cell,
            (before.Top - after.Top) * SceneStructure.Cell + 20));
        return rows.All(row => AreSimilar(row, rows[^1]));
    }

    private static bool AreSimilar(SKColor a, SKColor b) =>
        DifferenceSprite.ContrastOf(a.Blue - b.Blue, a.Green - b.Green, a.Red - b.Red) < MaxSameGroundContrast;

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
        DifferenceSprite sprite;
        try
        {
            sprite = DifferenceSprite.Cut(new Difference("it", 'A', change.Kind), area, with, without);
        }
        catch (InvalidDataException)
        {
            return (change, "changes nothing");
        }
        using var pixels = sprite.Bitmap;
        double noticeability = Noticeability.Of(with, without);
        change = change with { Box = sprite.Box, Noticeability = (int)noticeability,
            Ease = EaseEstimator.Estimate(change.Kind, noticeability, _clutter.MeasureAround(sprite.Box), sprite.Box) };

        var complaints = new List<string>();
        LevelRules.CheckSprite(sprite, complaints);
        if (complaints.Count > 0) return (change, complaints[0]["it ".Length..]);
        if (change.Kind == "moved" && LevelRules.FindMoveFault(sprite.Box, change.Before[^1], change.After[^1]) is { } fault) return (change, fault);
        if (ColourBlindness.FindBlindTo(with, without) is { } blindness) return (change, $"is invisible to players with {blindness.Name}");
        if (change.Noticeability < MinNoticeability) return (change, "changes too little");
        if (change.Noticeability > (change.Kind != "colour" ? MaxNoticeability
            : _structure.GetPosture(change.Thing) == Posture.Afloat ? MaxAfloatColourNoticeability : MaxColourNoticeability))
            return (change, "changes too much");
        if (change.Ease < MinEase) return (change, "is too hard to notice in its surroundings");
        if (change.Kind == "missing" && noticeability < MinNoticeabilityOfMany && _scene.Puts.Count(put => !put.IsGuest && put.File == change.Before[^1].File) >= Many)
            return (change, "is one of many similar things");
        if (change.After.Count > 0 && FindGroundFault(change, sprite.Box) is { } merged) return (change, merged);
        if (change.Kind == "colour" && Recolouring.Of(DownscaledPicture.Of(with), DownscaledPicture.Of(without)).Whole < MinColourChange)
            return (change, "has nearly the same colours at a glance");
        if (change.Kind == "mirrored" && noticeability < MinMirroredNoticeability) return (change, "changes too little when mirrored");
        var fairness = new FairnessRules(
            _painter, area, [.. change.GetThingsAfter(_scene)], [.. change.GetThingsBefore(_scene)],
            put => change.Before.Contains(put) || change.After.Contains(put))
        {
            MinMirrorVisibility = MinMirrorVisibility,
            MinContrast = MinContrast,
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
        return Noticeability.Of(with, empty) < MinNoticeabilityOnGround
            ? "can hardly be distinguished from the background"
            : ColourBlindness.FindBlindTo(with, empty) is { } blindness ? $"can't be distinguished from the background by players with {blindness.Name}" : null;
    }
}
