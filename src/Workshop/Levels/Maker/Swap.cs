using System.Numerics;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>Two kinds of colour, one in each picture: whoever has found that a scarf is red instead of blue knows all that have it like that.</summary>
/// <remarks>A glance takes all reds for one, and so it does with gold and yellow, or with blue and petrol.</remarks>
internal readonly record struct Swap(string One, string Other)
{
    /// <summary>So many things of a level may swap the same colours.</summary>
    public const int MostAlike = 2;

    // What has less colour than this is grey, and what is lighter than this white.
    private const float Grey = 0.045f, White = 0.78f, Black = 0.42f;

    // Where each kind of colour ends on the circle of hues, in degrees.
    private static readonly (float End, string Name)[] Hues = [(-130, "petrol"), (-85, "blue"), (-15, "violet"), (50, "red"), (115, "gold"), (165, "green"), (180, "petrol")];

    /// <summary>What a thing swaps when it is coloured otherwise; nothing when it changes in another way.</summary>
    public static HashSet<Swap> Of(Painter painter, Put before, Put after)
    {
        if (before.File != after.File || before.Colours == after.Colours) return [];
        var now = painter.Variables(after);
        var swaps = new HashSet<Swap>();
        foreach (var (name, old) in painter.Variables(before))
        {
            if (name.EndsWith("-l", StringComparison.Ordinal) || name.EndsWith("-d", StringComparison.Ordinal) || now[name] == old
                || !Colours.TryParse(old, out var from) || !Colours.TryParse(now[name], out var to)) continue;
            string one = KindOf(from), other = KindOf(to);
            swaps.Add(string.CompareOrdinal(one, other) < 0 ? new Swap(one, other) : new Swap(other, one));
        }
        return swaps;
    }

    private static string KindOf(SKColor colour)
    {
        var seen = Sensation.Of(colour);
        if (new Vector2(seen.Y, seen.Z).Length() < Grey) return seen.X > White ? "white" : seen.X < Black ? "black" : "grey";
        float hue = MathF.Atan2(seen.Z, seen.Y) * 180 / MathF.PI;
        return Array.Find(Hues, kind => hue <= kind.End).Name;
    }
}
