namespace Twinsight.Workshop.Levels.Maker;

/// <summary>All possible changes of a picture, and which of them players would confuse in the same level.</summary>
internal sealed class ComparedChanges
{
    public const int Fields = 6;

    /// <summary>The kinds of differences.</summary>
    public static readonly string[] Kinds = ["missing", "colour", "mirrored", "shape", "bigger", "moved", "detail"];

    // The distance from a tap at which the game still finds a difference, and the minimum size of a difference for this purpose.
    private const int Reach = 38, SmallestBox = 100;

    // Similar changes that are closer than the first distance, a quarter of the picture, look like one, as if a thing had moved. They are only used together if
    // there is nothing else, and never below the second distance.
    private const int Apart = 400, MinApart = 100;

    // From this noticeability on, a missing thing is noticed at first glance.
    private const int ObviousGapNoticeability = 34;

    // For each change, the families of the things that appear, change or disappear.
    private readonly string[][] _families;
    private readonly Compatibility[,] _compatibility;

    public ComparedChanges(IReadOnlyList<Change> changes, Scene scene, string place)
    {
        Changes = changes;
        _families = [.. changes.Select(change => Things(change).Select(DrawingFamilies.GetFamily).Distinct().ToArray())];
        IsStray = [.. changes.Select(change => Things(change).Any(put => DrawingFamilies.IsStray(put, place)))];
        Field = [.. changes.Select(static change => LevelRules.FieldOf(change.Box))];
        Kind = [.. changes.Select(static change => Array.IndexOf(Kinds, change.Kind))];
        IsObviousGap = [.. changes.Select(static change => change is { Kind: "missing", Noticeability: >= ObviousGapNoticeability })];
        using var painter = new Painter(scene);
        Swaps = [.. changes.Select(change => change.Kind == "colour" ? ColourSwap.Of(painter, change.Before[^1], change.After[^1]) : [])];
        _compatibility = new Compatibility[changes.Count, changes.Count];
        for (int one = 0; one < changes.Count; one++)
            for (int other = 0; other <= one; other++) _compatibility[one, other] = _compatibility[other, one] = Compare(one, other);
    }

    public IReadOnlyList<Change> Changes { get; }

    /// <summary>The field of the picture in which each change lies.</summary>
    public int[] Field { get; }

    /// <summary>The index of each change's kind in <see cref="Kinds"/>.</summary>
    public int[] Kind { get; }

    /// <summary>Whether each change involves a thing that wasn't drawn for this place.</summary>
    public bool[] IsStray { get; }

    /// <summary>The colours that each change swaps.</summary>
    public HashSet<ColourSwap>[] Swaps { get; }

    /// <summary>Whether each change is a missing thing that players notice at first glance.</summary>
    public bool[] IsObviousGap { get; }

    /// <summary>Returns how well two changes fit into the same level.</summary>
    public Compatibility GetCompatibility(int one, int other) => _compatibility[one, other];

    /// <summary>Whether two changes are so close together that a tap could mean either of them.</summary>
    public bool AreTooClose(int one, int other) => GetSquaredDistance(Changes[one].Box, Changes[other].Box) < Reach * Reach;

    private static IEnumerable<Put> Things(Change change) => change.Before.Concat(change.After).Where(put => put.Drawing != "shadow");

    // If a thing is missing here and a similar one is new elsewhere, it seems to have moved, and so does anything new beside the gap. If several similar things
    // fly around and two have moved, nobody can tell which was which.
    private Compatibility Compare(int one, int other)
    {
        Change a = Changes[one], b = Changes[other];
        bool areAlike = Array.Exists(_families[one], family => Array.IndexOf(_families[other], family) >= 0), takePlaces = TakesPlace(a) && TakesPlace(b);
        var pair = areAlike ? Compatibility.Alike : Compatibility.Good;
        // If two equal things gain or lose a detail, the detail seems to have moved from one to the other.
        bool share = a.Kind == "detail" && b.Kind == "detail" && a.Before[^1].File == b.Before[^1].File;
        if (a.Thing == b.Thing || AreNear(a, b) || areAlike && takePlaces || share) return pair | Compatibility.Impossible;
        int apart = Square(a.Box.MidX - b.Box.MidX) + Square(a.Box.MidY - b.Box.MidY);
        if (apart >= Square(Apart) || !areAlike && !(takePlaces && a.Kind == b.Kind)) return pair;
        return pair | (apart < Square(MinApart) ? Compatibility.Impossible : Compatibility.LooksLikeOne);
    }

    private static bool TakesPlace(Change change) => change.Kind == "moved" || change.After.Count == 0 || change.After[^1].File != change.Before[^1].File;

    private static bool AreNear(Change a, Change b) =>
        GetSquaredDistance(TapBox(a.Box), b.Box) < Reach * Reach || GetSquaredDistance(a.Box, TapBox(b.Box)) < Reach * Reach;

    private static int GetSquaredDistance(SKRectI a, SKRectI b)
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

/// <summary>How well two changes fit into the same level.</summary>
[Flags]
internal enum Compatibility : byte
{
    Good = 0,

    /// <summary>Both changes involve the same or a similar thing.</summary>
    Alike = 1,

    /// <summary>Both changes look like one difference, as if a thing had moved.</summary>
    LooksLikeOne = 2,

    /// <summary>Players couldn't tell the changes apart, or both change the same thing.</summary>
    Impossible = 4,
}
