using System.Xml.Linq;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop.Pieces;

/// <summary>What a picture of the picture-pieces game consists of besides its background.</summary>
/// <param name="Step">The step of the story to which it belongs; 0 for what only comes with the win.</param>
/// <param name="Alive">How it comes alive when the picture is finished, if it does.</param>
public sealed record Part(string Name, PartKind Kind, int Step, BundleEffect? Alive);

public enum PartKind
{
    /// <summary>The player puts it into the picture.</summary>
    Piece,

    /// <summary>It comes by itself when its step is done.</summary>
    Effect,

    /// <summary>It comes with the win.</summary>
    Reward,
}

/// <summary>Reads what a scene file says about a part: <c>piece</c>, <c>fx</c> or <c>reward</c>.</summary>
internal static class PartReader
{
    public static readonly string[] Attributes = ["name", "step", "fade", "grow", "flicker", "move", "turn", "delay", "seconds", "once", "gone"];

    private static readonly string[] LifeAttributes = Attributes[2..];

    /// <param name="earlier">Those that were read before, which lie further behind.</param>
    public static Part Read(XElement e, IReadOnlyList<Part> earlier, Func<string, float, float> number, Func<string, Exception> fault)
    {
        string? drawing = (string?)e.Attribute("o");
        string name = (string?)e.Attribute("name") ?? drawing?[(drawing.LastIndexOf('/') + 1)..] ?? throw fault("needs name=\"…\"");
        // It becomes a file name, and players' records keep it.
        if (name.Length == 0 || name.Any(c => !char.IsAsciiLetterLower(c) && !char.IsAsciiDigit(c) && c != '-'))
            throw fault($"is named '{name}'; a name is small letters, digits and hyphens");
        if (name.Contains("fx", StringComparison.Ordinal)) throw fault($"is named '{name}'; the game takes what has 'fx' in its name for an effect");
        if (earlier.Any(part => part.Name == name)) throw fault($"is the second part named '{name}'");
        var kind = e.Name.LocalName switch { "piece" => PartKind.Piece, "fx" => PartKind.Effect, _ => PartKind.Reward };
        int step = (int)number("step", 0);
        if (kind == PartKind.Reward != (step == 0))
            throw fault(kind == PartKind.Reward ? "comes with the win, not with a step" : "needs step=\"…\", from 1 on");
        if (kind == PartKind.Reward && number("gone", 0) > 0) throw fault("comes with the win, so it can't go with it");
        return new Part(name, kind, step, LifeAttributes.Any(a => e.Attribute(a) != null) ? Life(e, number, fault) : null);
    }

    private static BundleEffect Life(XElement e, Func<string, float, float> number, Func<string, Exception> fault)
    {
        string[] move = ((string?)e.Attribute("move") ?? "0 0").Split(' ');
        if (move.Length != 2 || !int.TryParse(move[0], out int right) || !int.TryParse(move[1], out int down))
            throw fault("has a move that is not two numbers, to the right and down");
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
