using System.Xml.Linq;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop.Pieces;

/// <summary>A part of a picture in the picture-pieces game, other than the background.</summary>
/// <param name="Step">The step of the story to which the part belongs; 0 for parts that only appear when the picture is finished.</param>
/// <param name="Alive">The part's animation in the finished picture; null for none.</param>
public sealed record PicturePart(string Name, PartKind Kind, int Step, BundleEffect? Alive);

public enum PartKind
{
    /// <summary>The player puts the part into the picture.</summary>
    Piece,

    /// <summary>The part appears by itself when its step is finished.</summary>
    Effect,

    /// <summary>The part appears when the whole picture is finished.</summary>
    Reward,
}

/// <summary>Reads a part from a scene file: <c>piece</c>, <c>fx</c> or <c>reward</c>.</summary>
internal static class PartReader
{
    public static readonly string[] Attributes = ["name", "step", "fade", "grow", "flicker", "move", "turn", "delay", "seconds", "once", "gone"];

    private static readonly string[] AnimationAttributes = Attributes[2..];

    /// <param name="earlier">The parts read before this one, which lie behind it.</param>
    public static PicturePart Read(XElement e, IReadOnlyList<PicturePart> earlier, Func<string, float, float> number, Func<string, Exception> fault)
    {
        string? drawing = (string?)e.Attribute("o");
        string name = (string?)e.Attribute("name") ?? drawing?[(drawing.LastIndexOf('/') + 1)..] ?? throw fault("needs name=\"…\"");
        // The name becomes a file name and is stored in players' saved data.
        if (name.Length == 0 || name.Any(c => !char.IsAsciiLetterLower(c) && !char.IsAsciiDigit(c) && c != '-'))
            throw fault($"is named '{name}'; a name must be small letters, digits and hyphens");
        if (name.Contains("fx", StringComparison.Ordinal)) throw fault($"is named '{name}'; 'fx' is reserved for effects");
        if (earlier.Any(part => part.Name == name)) throw fault($"is the second part named '{name}'");
        var kind = e.Name.LocalName switch { "piece" => PartKind.Piece, "fx" => PartKind.Effect, _ => PartKind.Reward };
        int step = (int)number("step", 0);
        if (kind == PartKind.Reward != (step == 0))
            throw fault(kind == PartKind.Reward ? "appears with the win, so it can't have a step" : "needs step=\"…\" with a number from 1");
        if (kind == PartKind.Reward && number("gone", 0) > 0) throw fault("appears with the win, so it can't disappear with it");
        return new PicturePart(name, kind, step, AnimationAttributes.Any(a => e.Attribute(a) != null) ? ReadAnimation(e, number, fault) : null);
    }

    private static BundleEffect ReadAnimation(XElement e, Func<string, float, float> number, Func<string, Exception> fault)
    {
        string[] move = ((string?)e.Attribute("move") ?? "0 0").Split(' ');
        if (move.Length != 2 || !int.TryParse(move[0], out int right) || !int.TryParse(move[1], out int down))
            throw fault("needs two numbers in move: to the right and down");
        return new BundleEffect
        {
            fade = number("fade", 0) > 0,
            showSeconds = Math.Max(number("fade", 0), number("grow", 0)),
            scale = number("grow", 0) > 0,
            flicker = number("flicker", 0) > 0,
            moveX = right,
            moveY = -down,
            turn = -number("turn", 0),
            delay = number("delay", 0),
            seconds = number("seconds", 6),
            loop = number("once", 0) == 0,
            gone = number("gone", 0) > 0,
        };
    }
}
