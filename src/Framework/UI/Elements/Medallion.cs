using Twinsight.Engine;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Elements;

/// <summary>The disc with a picture that stands half above a popup's upper edge.</summary>
/// <param name="Icon">An icon of one colour takes <paramref name="Ink"/>.</param>
/// <param name="Bonus">What the popup offers, such as "+1"; makes the medallion larger.</param>
public sealed record Medallion(string Icon, Tone Disc = Tone.VioletSoft, Tone Ink = Tone.VioletText, string? Bonus = null)
{
    private const float Ring = 8;

    public float Size => Bonus == null ? 112 : 136;

    /// <summary>Puts it under a node, which is as large as the medallion.</summary>
    internal void Build(Node node)
    {
        node.Add(new Plate { Radius = Plate.Pill }).In(Tone.Surface);
        var disc = Cards.Put(node, Disc);
        disc.Node.Stretch(Ring, Ring, Ring, Ring);
        var icon = Pictures.Icon(disc.Node, Icon, MathF.Round(Size * (IsTinted ? 0.5f : 0.65f)));
        if (IsTinted) icon.In(Ink);
        if (Bonus == null) return;
        var bonus = new Node("Bonus", node).Add(new Plate { Radius = Plate.Pill }).In(Tone.Coral).Themed(p => p.Edge = new Line(3, Tones.Surface));
        bonus.Node.Add(new Row { Padding = new Padding(13, 0), Align = new(0.5f) });
        bonus.Node.FitContent();
        Labels.Put(bonus.Node, TypeStyle.H3.At(20).In(Tone.White), Words.Plain(Bonus));
        bonus.AtRight(-8, Size - 44, 0, 42);
    }

    private bool IsTinted => Icons.Get(Icon) is FlatPicture { IsTintable: true };
}
