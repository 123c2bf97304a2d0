using System.Globalization;
using System.Text;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Chooses twelve of a picture's possible changes, as a seed and a wish for difficulty want them.</summary>
/// <remarks>It reckons with whole numbers only, so every machine makes the same level.</remarks>
public sealed class LevelMaker(LevelSource level)
{
    private const int Count = 12, Attempts = 200;

    // A tap finds a difference that is so near, and every difference is at least so large for it.
    private const int Reach = 38, SmallestBox = 100;

    private readonly Scene _scene = Scene.ReadAll(level);
    private IReadOnlyList<Change> _changes = [];

    /// <summary>The scene with the chosen differences.</summary>
    public Scene Make()
    {
        _changes = ChangeList.Of(level, _scene);
        var chosen = Choose();
        var puts = new List<Put>();
        for (int i = 0; i < _scene.Puts.Count; i++)
        {
            var put = _scene.Puts[i];
            int d = chosen.FindIndex(c => c.Before.Contains(put));
            if (d >= 0) puts.Add(put with { Difference = d, New = chosen[d].After.Count == 0 });
            else if (!put.IsGuest) puts.Add(put);
            d = chosen.FindIndex(c => c.Thing == i);
            if (d >= 0) puts.AddRange(chosen[d].After.Select(p => p with { Difference = d, New = true }));
        }
        var differences = chosen.Select((c, i) => new Difference($"{_scene.Puts[c.Thing].Drawing}_{i + 1}", Side(i), c.Kind));
        return _scene with { Puts = puts, Differences = [.. differences] };
    }

    // One of every two belongs to each picture, so a level that shows fewer is balanced too.
    private char Side(int number) => (number + (int)(Hash(number / 2, "side") & 1)) % 2 == 0 ? 'A' : 'B';

    private List<Change> Choose()
    {
        for (int attempt = 0; attempt < Attempts; attempt++)
            if (Try(attempt) is { } chosen) return Number(chosen);
        throw new InvalidDataException($"{_scene.Name}: the picture offers too few changes ({_changes.Count} of {_changes.DistinctBy(c => c.Thing).Count()} things) for {Count} differences that are widely spread: add guests to its scene");
    }

    private List<Change>? Try(int attempt)
    {
        // Later attempts are less strict about what makes a level varied.
        int ofAKind = 3 + attempt / 50, inAField = 3 + attempt / 80;
        var chosen = new List<Change>();
        var things = _changes.GroupBy(c => c.Thing).Select(g => (Changes: g, Rank: Hash(attempt, $"thing {g.Key}") % 1000)).OrderBy(t => t.Rank).ThenBy(t => t.Changes.Key);
        foreach (var (thing, _) in things)
        {
            var fitting = thing.Where(c => chosen.Count(o => o.Kind == c.Kind) < ofAKind && chosen.Count(o => Field(o) == Field(c)) < inAField && !chosen.Any(o => AreNear(o, c)));
            // The wish for difficulty counts as much as chance does.
            var best = fitting.OrderBy(c => (int)(Hash(attempt, c.ToString()) % 100) + 4 * Math.Abs(c.Loudness - Wanted)).ThenBy(c => c.ToString(), StringComparer.Ordinal).FirstOrDefault();
            if (best is null || Math.Abs(best.Loudness - Wanted) > 12 + attempt / 10) continue;
            chosen.Add(best);
            if (chosen.Count == Count) break;
        }
        return chosen.Count == Count && chosen.DistinctBy(Field).Count() == 6 && chosen.DistinctBy(c => c.Kind).Count() >= 5 ? chosen : null;
    }

    private int Wanted => 42 - (int)MathF.Round(level.Difficulty * 22);

    private static int Field(Change c) => Math.Clamp(c.Box.MidX * 3 / 1600, 0, 2) + 3 * Math.Clamp(c.Box.MidY * 2 / 900, 0, 1);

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

    // The clearest first, then always the one that is farthest from all before it.
    private List<Change> Number(List<Change> chosen)
    {
        var numbered = new List<Change> { chosen.MaxBy(c => c.Loudness)! };
        while (numbered.Count < Count)
            numbered.Add(chosen.Except(numbered).MaxBy(c => numbered.Min(n => Gap(SKRectI.Create(n.Box.MidX, n.Box.MidY, 0, 0), SKRectI.Create(c.Box.MidX, c.Box.MidY, 0, 0))))!);
        return numbered;
    }

    // FNV-1a with a last stir: the same everywhere, and every bit depends on every letter.
    private uint Hash(int number, string text)
    {
        uint hash = 2166136261;
        foreach (byte b in Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{level.Name} {number} {text}"))) hash = (hash ^ b) * 16777619;
        hash = (hash ^ (hash >> 15)) * 2246822519;
        hash = (hash ^ (hash >> 13)) * 3266489917;
        return hash ^ (hash >> 16);
    }
}
