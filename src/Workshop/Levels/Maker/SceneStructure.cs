namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Knows which things of a picture cover each other, and what each thing stands on or hangs from. Guests don't cover or carry other things.</summary>
internal sealed class SceneStructure
{
    /// <summary>The size of a cell in pixels of the canvas.</summary>
    public const int Cell = 2;

    private static readonly int Columns = Painter.FullArea.Width / Cell;

    // Things of this size are as wide as the picture, or nearly, and count as background.
    private const int Backdrop = 1500;

    // The number of cells in which two things may touch by accident. Flying and swimming things have no reason to touch anything.
    private const int MaxTouched = 36, MaxTouchedAfloat = 12;

    // The minimum number of cells between a moved, enlarged or added thing and its neighbours: three or four pixels at the size in which players see the
    // picture.
    private const int Gap = 5;

    // Larger things are scenery, even if a figure sits in them.
    private const int LargestFigure = 800;

    // Light, shadow and traces, which can't touch or hide other things.
    private static readonly HashSet<string> Bodiless = ["shadow", "spill", "fireflies", "powder"];

    // Things without a face in profile that still have an obvious front. Balloons, flowers and paper planes are asymmetrical too, but players don't remember
    // which way they faced.
    private static readonly HashSet<string> Pointed = ["airship", "deer", "kettle", "snail", "stork", "swallow", "teapot", "watering-can"];

    // The maximum share that a figure and its mirror image may have in common.
    private const double MaxSymmetrical = 0.7;

    private readonly Painter _painter;
    private readonly IReadOnlyList<Put> _puts;
    private readonly Silhouette[] _silhouettes;
    private readonly bool[] _carries, _isNeighbour;

    // The index of the topmost thing at each cell, or -1. Stored, because it is needed for every cell of every change.
    private readonly int[] _front = Enumerable.Repeat(-1, Columns * Painter.FullArea.Height / Cell).ToArray();

    public SceneStructure(Scene scene, Painter painter)
    {
        _painter = painter;
        _puts = scene.Puts;
        _silhouettes = new Silhouette[_puts.Count];
        Parallel.For(0, _puts.Count, i => _silhouettes[i] = FindSolidPart(_puts[i]));
        for (int i = 0; i < _puts.Count; i++)
            if (!_puts[i].IsGuest)
                foreach (var (x, y) in _silhouettes[i].Cells()) _front[IndexOf(x, y)] = i;
        // There is room in front of trees and houses, but not in front of main characters and faces.
        _isNeighbour =
            [.. _puts.Select(
                (put, i) => _silhouettes[i].IsThing || _silhouettes[i].Size is >= 300 and < LargestFigure
                    && (put.ForbiddenChanges.Contains("change") || painter.Source(put).Contains(GazeDetector.Eyes, StringComparison.Ordinal)))];
        _carries = new bool[_puts.Count];
        for (int i = 0; i < _puts.Count; i++)
        {
            if (_puts[i].IsGuest) continue;
            if (_silhouettes[i].Area > 0 && _silhouettes[i].Size < 400 && FindSupport(i) is >= 0 and var support) _carries[support] = true;
            // If a lamp's light is a separate drawing, the lamp must stay.
            if (_puts[i].Drawing != "lamplight") continue;
            var (x, y) = Foot(_puts[i]);
            for (int lamp = 0; lamp < _puts.Count; lamp++)
                if (_silhouettes[lamp].Size < 400 && _silhouettes[lamp].Box.Contains(x, y)) _carries[lamp] = true;
        }
    }

    public Silhouette this[int thing] => _silhouettes[thing];

    public bool CarriesSomething(int thing) => _carries[thing];

    /// <summary>Returns whether a thing stands, hangs or floats, which follows from the position of its anchor.</summary>
    public Posture GetPosture(int thing)
    {
        int foot = Foot(_puts[thing]).Y;
        var box = _silhouettes[thing].Box;
        return foot < box.Top + 0.2f * box.Height
            ? Maker.Posture.Hanging
            : foot < box.Bottom - 0.2f * box.Height ? Maker.Posture.Afloat : Maker.Posture.Standing;
    }

    /// <summary>Returns the thing on which another one stands or from which it hangs; -1 if there is none.</summary>
    public int FindSupport(int thing)
    {
        var (x, y) = Foot(_puts[thing]);
        return FindBelow(thing, x, y);
    }

    /// <summary>Returns the reason why a guest can't be added; null if it can.</summary>
    public string? FindObjection(int guest)
    {
        var shape = _silhouettes[guest];
        if (FindCoveredThing(guest, shape, Silhouette.Nothing) is >= 0 and var covered) return $"covers the {_puts[covered].Drawing}";
        if (FindTouchedThing(guest, shape, Silhouette.Nothing) is >= 0 and var touched) return $"touches the {_puts[touched].Drawing}";
        if (!IsSupported(guest)) return GetPosture(guest) == Maker.Posture.Hanging ? "has nothing to hang from" : "has nothing to stand on";
        if (_puts[guest].AllowedChanges.Contains("come")) return null;

        // Things from another hour must not be duplicates, be hidden, or cover main characters.
        if (_puts[guest].ForbiddenChanges.Contains("come")) return "has maynot=\"come\"";
        if (_puts.Count(p => !p.IsGuest && p.File == _puts[guest].File) == 1) return "is already in the picture";
        if (shape.Cells().Count(c => !IsOpen(guest, c.X, c.Y)) > 0.05 * shape.Area) return "is hidden by the things in front";
        if (shape.Cells().Any(c => FindBelow(guest, c.X, c.Y) is >= 0 and var i && _puts[i].ForbiddenChanges.Contains("change"))) return "covers a thing that must not change";
        // A part that was hidden at the other hour may not have been drawn, and what the thing stands on or hangs from must exist here too.
        for (int i = guest + 1; i < _puts.Count; i++)
            if (_puts[i].IsGuest && !_puts[i].AllowedChanges.Contains("come") && shape.Cells().Count(c => _silhouettes[i].Has(c.X, c.Y)) > 0.15 * shape.Area)
                return $"was partly hidden by the {_puts[i].Drawing}, which doesn't exist at this hour";
        var (x, y) = Foot(_puts[guest]);
        for (int i = 0; i < guest; i++)
        {
            if (!_puts[i].IsGuest || _silhouettes[i].Size is 0 or >= Backdrop) continue;
            // A string may be slightly beside the hook.
            for (int dy = -4; dy <= 4; dy += 2)
                if (_silhouettes[i].Has(x, y + dy) && FindBelow(guest, x, y + dy) < i) return $"belongs to the {_puts[i].Drawing}, which doesn't exist at this hour";
        }
        return null;
    }

    // A hanging guest must touch something with its hook. A standing one must have something below most of its feet.
    private bool IsSupported(int guest)
    {
        var (x, y) = Foot(_puts[guest]);
        var posture = GetPosture(guest);
        if (posture == Maker.Posture.Afloat) return true;
        if (posture == Maker.Posture.Hanging)
        {
            for (int dy = -5; dy <= 5; dy++)
                if (FindBelow(guest, x, y + dy) != FindBelow(guest, x, y + 8) || FindBelow(guest, x, y + dy) is >= 0 and var i
                    && _silhouettes[i].Size < Backdrop)
                    return true;
            return false;
        }
        int support = FindSupport(guest);
        if (support < 0 || _silhouettes[support].Size >= Backdrop) return true;
        var box = _silhouettes[guest].Box;
        var feet = Enumerable.Range(box.Left, box.Width).Where(c => Enumerable.Range(box.Bottom - 3, 3).Any(r => _silhouettes[guest].Has(c, r))).ToList();
        return feet.Count(c => Enumerable.Range(box.Bottom - 3, 9)
            .Any(r => FindBelow(guest, c, r) is >= 0 and var i && (i == support || _silhouettes[i].IsThing))) >= 0.7 * feet.Count;
    }

    /// <summary>Returns the distances to at most two nearby places, one higher and one lower, where a standing thing could stand as well.</summary>
    public IEnumerable<(int Right, int Down)> FindLedges(int thing)
    {
        const int reach = 140 / Cell, step = 8;
        var shape = _silhouettes[thing];
        var ways = Enumerable.Range(-reach / step, 2 * reach / step + 1).Select(x => x * step)
            .SelectMany(x => Enumerable.Range(-reach, 2 * reach + 1).Where(y => Math.Abs(y) * Cell >= LevelRules.MinVerticalMove).Select(y => (X: x, Y: y)))
            .OrderBy(way => way.X * way.X + way.Y * way.Y);
        return ways.Where(way => IsOnLedge(thing, shape.Moved(way.X, way.Y))).DistinctBy(way => Math.Sign(way.Y)).Select(way => (way.X * Cell, way.Y * Cell));
    }

    /// <summary>Whether a silhouette stands on the upper edge of something.</summary>
    public bool IsOnLedge(int thing, Silhouette shape)
    {
        int middle = (shape.Box.Left + shape.Box.Right) / 2, foot = shape.Box.Bottom - 1, support = FindBelow(thing, middle, foot);
        if (support < 0 || _silhouettes[support].Size >= Backdrop || FindBelow(thing, middle, foot - 1) == support) return false;
        // The thing may lean or bulge a little.
        const int bulge = 3;
        var feet = Enumerable.Range(shape.Box.Left, shape.Box.Width).Where(x => Enumerable.Range(foot - 2, 3).Any(y => shape.Has(x, y))).ToList();
        return feet.Count(x => FindBelow(thing, x, foot + bulge) == support && FindBelow(thing, x, foot - bulge) != support) >= 0.8 * feet.Count;
    }

    /// <summary>Returns a thing of which a silhouette would cover too much, ignoring what was already covered before; -1 if there is none.</summary>
    public int FindCoveredThing(int thing, Silhouette shape, Silhouette before)
    {
        foreach (var part in shape.Cells().Where(c => !before.Has(c.X, c.Y) && IsOpen(thing, c.X, c.Y)).GroupBy(c => FindBelow(thing, c.X, c.Y)))
            if (part.Key >= 0 && _silhouettes[part.Key].IsThing && part.Count() > Math.Min(0.1 * shape.Area, 0.25 * _silhouettes[part.Key].Area))
                return part.Key;
        return -1;
    }

    /// <summary>
    /// Returns a thing that a silhouette would touch by accident, or nearly; -1 if there is none. What the silhouette stands on or hangs from doesn't count,
    /// and things that it touched before may be touched a little more.
    /// </summary>
    public int FindTouchedThing(int thing, Silhouette shape, Silhouette before)
    {
        var (footX, footY) = Foot(_puts[thing]);
        // The anchor may be slightly beside the edge of the board or the string.
        bool isAfloat = GetPosture(thing) == Maker.Posture.Afloat;
        int[] holds = isAfloat ? [] : [FindSupport(thing), FindBelow(thing, footX, footY + 4), FindBelow(thing, footX, footY - 4)];
        int most = isAfloat ? MaxTouchedAfloat : MaxTouched;
        Silhouette rim = shape.Grown(Gap), rimBefore = before.Grown(Gap);
        var touchedBefore = before.Grown(1).Cells().Select(c => FindVisibleBeside(thing, c.X, c.Y)).ToHashSet();
        var touched = new Dictionary<int, int>();
        foreach (var (x, y) in rim.Cells())
        {
            if (rimBefore.Has(x, y)) continue;
            int other = FindVisibleBeside(thing, x, y);
            if (other < 0 || holds.Contains(other) || !_isNeighbour[other]) continue;
            if (!touchedBefore.Contains(other)) return other;
            if (shape.Has(x, y) && (touched[other] = touched.GetValueOrDefault(other) + 1) > most) return other;
        }
        return -1;
    }

    // Returns what a player sees at a cell besides the thing itself.
    private int FindVisibleBeside(int thing, int x, int y) => FindAbove(thing, x, y) is >= 0 and var front ? front : FindBelow(thing, x, y);

    /// <summary>Whether a shadow that is a separate drawing lies below a standing thing.</summary>
    public bool IsUnder(Put shadow, int thing)
    {
        var (x, y) = Foot(shadow);
        var box = _silhouettes[thing].Box;
        return GetPosture(thing) == Maker.Posture.Standing && x >= box.Left && x < box.Right && Math.Abs(y - box.Bottom) * Cell <= 20;
    }

    /// <summary>Whether players can tell which way a thing faces: it has a face in profile or an obvious front.</summary>
    public bool HasVisibleDirection(int thing)
    {
        if (Pointed.Contains(_puts[thing].Drawing)) return true;
        string source = _painter.Source(_puts[thing]);
        if (!source.Contains(GazeDetector.Eyes, StringComparison.Ordinal) || GazeDetector.LooksAtViewer(source)) return false;
        var shape = _silhouettes[thing];
        int both = shape.Cells().Count(c => shape.Has(shape.Box.Left + shape.Box.Right - 1 - c.X, c.Y));
        return both < MaxSymmetrical * (2 * shape.Area - both);
    }

    public static (int X, int Y) Foot(Put put) => ((int)put.Matrix.TransX / Cell, (int)put.Matrix.TransY / Cell);

    /// <summary>Returns what would be visible at a cell without a thing and everything painted after it; -1 for nothing.</summary>
    public int FindBelow(int thing, int x, int y)
    {
        int front = FindTopmost(x, y);
        if (front < thing) return front;
        for (int i = thing - 1; i >= 0; i--)
            if (!_puts[i].IsGuest && _silhouettes[i].Has(x, y)) return i;
        return -1;
    }

    /// <summary>Whether nothing painted later than a thing covers a cell.</summary>
    public bool IsOpen(int thing, int x, int y) => FindAbove(thing, x, y) < 0;

    private int FindAbove(int thing, int x, int y) => FindTopmost(x, y) is var front && front > thing ? front : -1;

    private int FindTopmost(int x, int y) => x >= 0 && x < Columns && IndexOf(x, y) is >= 0 and var i && i < _front.Length ? _front[i] : -1;

    private static int IndexOf(int x, int y) => (y - Painter.FullArea.Top / Cell) * Columns + x;

    /// <summary>Returns the solid part of a thing; nothing for light, shadow and mist.</summary>
    public Silhouette FindSolidPart(Put put) =>
        put.Blend != SKBlendMode.SrcOver || put.Look.Opacity < 0.5f || Bodiless.Contains(put.Drawing)
            ? Silhouette.Nothing
            : Silhouette.Of(_painter, put);
}

internal enum Posture
{
    Standing,
    Hanging,
    Afloat,
}
