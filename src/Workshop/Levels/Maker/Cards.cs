namespace Twinsight.Workshop.Levels.Maker;

/// <summary>All that a picture may change, and which of it players would take for one thing when both came in the same level.</summary>
internal sealed class Cards
{
    public const int Fields = 6;

    /// <summary>The kinds of differences.</summary>
    public static readonly string[] Kinds = ["missing", "colour", "mirrored", "shape", "bigger", "moved", "detail"];

    // A tap finds a difference that is so near, and every difference is at least so large for it.
    private const int Reach = 38, SmallestBox = 100;

    // Two changes of the same thing that are nearer than this, a quarter of the picture, look like one: as if it had moved, or changed places.
    // Only where there is nothing else may they be nearer.
    private const int Apart = 400, LeastApart = 100;

    // What leaves such a gap is missed at the first glance.
    private const int Gaping = 34;

    // Of each change: what players see come, go or change, by its kin.
    private readonly string[][] _kin;
    private readonly Pair[,] _pairs;

    public Cards(IReadOnlyList<Change> changes, Scene scene, string place)
    {
        Changes = changes;
        _kin = [.. changes.Select(change => Things(change).Select(Kin.Of).Distinct().ToArray())];
        IsStray = [.. changes.Select(change => Things(change).Any(put => Kin.IsStray(put, place)))];
        Field = [.. changes.Select(static change => LevelRules.FieldOf(change.Box))];
        Kind = [.. changes.Select(static change => Array.IndexOf(Kinds, change.Kind))];
        IsGaping = [.. changes.Select(static change => change is { Kind: "missing", Loudness: >= Gaping })];
        using var painter = new Painter(scene);
        Swaps = [.. changes.Select(change => change.Kind == "colour" ? Swap.Of(painter, change.Before[^1], change.After[^1]) : [])];
        _pairs = new Pair[changes.Count, changes.Count];
        for (int one = 0; one < changes.Count; one++)
            for (int other = 0; other <= one; other++) _pairs[one, other] = _pairs[other, one] = PairOf(one, other);
    }

    public IReadOnlyList<Change> Changes { get; }

    /// <summary>In which of the picture's fields each lies.</summary>
    public int[] Field { get; }

    /// <summary>Its kind's place among <see cref="Kinds"/>.</summary>
    public int[] Kind { get; }

    /// <summary>Whether some of it lies about in every place.</summary>
    public bool[] IsStray { get; }

    /// <summary>Which colours it swaps.</summary>
    public HashSet<Swap>[] Swaps { get; }

    /// <summary>Whether it is missed at the first glance.</summary>
    public bool[] IsGaping { get; }

    /// <summary>How two of them get on in one level.</summary>
    public Pair Both(int one, int other) => _pairs[one, other];

    /// <summary>Whether what changes here lies so near to another change that a tap could mean both.</summary>
    public bool Touch(int one, int other) => Gap(Changes[one].Box, Changes[other].Box) < Reach * Reach;

    private static IEnumerable<Put> Things(Change change) => change.Before.Concat(change.After).Where(put => put.Drawing != "shadow");

    // What is gone here, when its like is new anywhere, seems to have gone there; and so does whatever is new beside it. Of several that fly
    // about, two that have moved are a muddle: nobody can say which it was.
    private Pair PairOf(int one, int other)
    {
        Change a = Changes[one], b = Changes[other];
        bool areAlike = Array.Exists(_kin[one], kin => Array.IndexOf(_kin[other], kin) >= 0), takePlaces = TakesPlace(a) && TakesPlace(b);
        var pair = areAlike ? Pair.Alike : Pair.Good;
        // Where two alike have or lack the same on opposite sides, it seems to have moved from one to the other.
        bool share = a.Kind == "detail" && b.Kind == "detail" && a.Before[^1].File == b.Before[^1].File;
        if (a.Thing == b.Thing || AreNear(a, b) || areAlike && takePlaces || share) return pair | Pair.Impossible;
        int apart = Square(a.Box.MidX - b.Box.MidX) + Square(a.Box.MidY - b.Box.MidY);
        if (apart >= Square(Apart) || !areAlike && !(takePlaces && a.Kind == b.Kind)) return pair;
        return pair | (apart < Square(LeastApart) ? Pair.Impossible : Pair.Muddle);
    }

    private static bool TakesPlace(Change change) => change.Kind == "moved" || change.After.Count == 0 || change.After[^1].File != change.Before[^1].File;

    private static bool AreNear(Change a, Change b) => Gap(TapBox(a.Box), b.Box) < Reach * Reach || Gap(a.Box, TapBox(b.Box)) < Reach * Reach;

    private static int Gap(SKRectI a, SKRectI b)
    {
        int x = Math.Max(0, Math.Max(a.Left - b.Right, b.Left - a.Right)), y = Math.Max(0, Math.Max(a.Top - b.Bottom, b.Top - a.Bottom));
        return x * x + y * y;
    }

    private static SKRectI TapBox(SKRectI box)
    {
        box.Inflate(Math.Max(0, (SmallestBox - box.Width + 1) / 2), Math.Max(0, (SmallestBox - box.Height + 1) / 2));
        return box;
    }

    private static int Square(int v) => v * v;
}

/// <summary>How two changes get on in one level.</summary>
[Flags]
internal enum Pair : byte
{
    Good = 0,

    /// <summary>Both show the same thing, or its like.</summary>
    Alike = 1,

    /// <summary>They seem to be one difference: as if a thing had moved.</summary>
    Muddle = 2,

    /// <summary>Nobody could tell them from each other, or they are the same thing.</summary>
    Impossible = 4,
}
