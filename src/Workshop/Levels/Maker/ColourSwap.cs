using System.Numerics;

namespace Twinsight.Workshop.Levels.Maker;

/// <summary>
/// Two kinds of colour that a difference exchanges between the pictures. A player who has found a scarf that is red instead of blue quickly finds all other
/// things with the same swap.
/// </summary>
/// <remarks>Colours are grouped into few kinds, because similar ones, such as all reds, or gold and yellow, look the same at a glance.</remarks>
internal readonly record struct ColourSwap(string One, string Other)
{
    /// <summary>The maximum number of things in a level that may swap the same colours.</summary>
    public const int MaxAlike = 2;

    // The limits between kinds: colours with less saturation than the first are grey, or white or black depending on their lightness.
    private const float Grey = 0.045f, White = 0.78f, Black = 0.42f;

    // The hue in degrees at which each kind of colour ends.
    private static readonly (float End, string Name)[] Hues = [(-130, "petrol"), (-85, "blue"), (-15, "violet"), (50, "red"), (115, "gold"), (165, "green"), (180, "petrol")];

    /// <summary>Returns the colours that a thing swaps when it is recoloured; nothing for other changes.</summary>
    public static HashSet<ColourSwap> Of(Painter painter, Put before, Put after)
    {
        if (before.File != after.File || before.Colours == after.Colours) return [];
        var now = painter.Variables(after);
        var swaps = new HashSet<ColourSwap>();
        foreach (var (name, old) in painter.Variables(before))
        {
            if (name.EndsWith("-l", StringComparison.Ordinal) || name.EndsWith("-d", StringComparison.Ordinal) || now[name] == old
                || !Colours.TryParse(old, out var from) || !Colours.TryParse(now[name], out var to)) continue;
            string one = KindOf(from), other = KindOf(to);
            swaps.Add(string.CompareOrdinal(one, other) < 0 ? new ColourSwap(one, other) : new ColourSwap(other, one));
        }
        return swaps;
    }

    private static string KindOf(SKColor colour)
    {
        var seen = Oklab.FromColour(colour);
        if (new Vector2(seen.Y, seen.Z).Length() < Grey) return seen.X > White ? "white" : seen.X < Black ? "black" : "grey";
        float hue = MathF.Atan2(seen.Z, seen.Y) * 180 / MathF.PI;
        return Array.Find(Hues, kind => hue <= kind.End).Name;
    }
}
