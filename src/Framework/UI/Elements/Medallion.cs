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
        bool isTinted = Pictures.IsTinted(Icon);
        Pictures.Icon(disc.Node, Icon, MathF.Round(Size * (isTinted ? 0.48f : 0.68f)), isTinted ? Ink : null);
        if (Bonus == null) return;
        var bonus = Badge.Pill(node, 36, 20, Tone.Coral, 4);
        bonus.Text = Bonus;
        bonus.Node.Anchor = bonus.Node.Pivot = new Vector2(1, 0);
        bonus.Node.Offset = new Vector2(8, 0);
    }
}
