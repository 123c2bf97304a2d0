using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Workshop.Levels;

/// <summary>Finds differences that are too similar: pairs that look like one thing that has moved, and too many that swap the same colours.</summary>
internal static class LikenessRules
{
    // The maximum number of differences that swap the same colours. Drawn levels may have one more than generated ones, because they are made with care and
    // with few colours.
    private const int MaxSwaps = ColourSwap.MaxAlike + 1;

    public static void Check(PaintedLevel level, List<string> complaints)
    {
        var differences = level.Scene.Differences;
        var things = level.Scene.Puts.Where(static put => put.Difference >= 0 && put.Drawing != "shadow").ToLookup(static put => put.Difference);

        // The things that only one picture shows at their place, and which picture that is. If a player finds the same thing at another place in the other
        // picture, both look like one difference.
        var alone = things.SelectMany(static its => its.Where(put => its.All(other => other.New == put.New || other.File != put.File)))
            .Select(put => (Thing: put, IsInA: differences[put.Difference].Side == 'A' == put.New)).ToList();
        foreach (var (thing, _) in alone.Where(static one => one.IsInA))
            foreach (var (twin, isInA) in alone)
                if (!isInA && twin.Difference != thing.Difference && twin.File == thing.File && twin.Colours == thing.Colours)
                    complaints.Add($"{differences[thing.Difference].Name} and {differences[twin.Difference].Name} look like one {thing.Drawing} that has moved");

        var swaps = things.SelectMany(its => SwapsOf(level.Painter, [.. its]).Select(swap => (Swap: swap, differences[its.Key].Name)))
            .GroupBy(static it => it.Swap, static it => it.Name);
        foreach (var alike in swaps.Where(static alike => alike.Count() > MaxSwaps))
            complaints.Add($"{string.Join(", ", alike)} all swap {alike.Key.One} and {alike.Key.Other}: use other colours for all but {MaxSwaps}");
    }

    private static HashSet<ColourSwap> SwapsOf(Painter painter, List<Put> its) =>
        its.FindLast(static put => !put.New) is { } before && its.FindLast(static put => put.New) is { } after ? ColourSwap.Of(painter, before, after) : [];
}
