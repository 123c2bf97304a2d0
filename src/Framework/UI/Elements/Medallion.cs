namespace Twinsight.Framework.UI.Elements;

/// <summary>The disc with a picture that stands half above a popup's upper edge.</summary>
/// <param name="Icon">An icon of one colour takes <paramref name="Ink"/>.</param>
/// <param name="Bonus">What the popup offers, such as "+1"; makes the medallion larger.</param>
public sealed record Medallion(string Icon, ThemeColor? Disc = null, ThemeColor? Ink = null, string? Bonus = null)
{
    public float Size { get; init; } = Bonus == null ? 112 : 136;

    /// <summary>For icons that are not as high as wide; others have a size that suits the disc.</summary>
    public float? IconSize { get; init; }

    /// <summary>Around the bonus.</summary>
    public ThemeColor Outline { get; init; } = Tone.Surface;

    /// <summary>How much of it is above the popup's edge; half of it unless said.</summary>
    public float? Above { get; init; }

    /// <summary>Puts it under a node, which is as large as the medallion.</summary>
    internal void Build(Node node)
    {
        node.Add(new Plate { Radius = Plate.Pill }).In(Tone.Surface);
        var disc = Cards.Put(node, Disc ?? Tone.VioletSoft);
        float ring = MathF.Round(6 + Size / 56);
        disc.Node.Stretch(ring, ring, ring, ring);
        Pictures.Icon(disc.Node, Icon, IconSize ?? MathF.Round(Size * (Pictures.IsTinted(Icon) ? 0.48f : 0.68f)), Ink ?? Tone.VioletText);
        if (Bonus == null) return;
        var bonus = Badge.Pill(node, 36, 20, Tone.DeepCoral, 4, Outline);
        bonus.Text = Words.Plain(Bonus);
        bonus.Node.Anchor = bonus.Node.Pivot = new Vector2(1, 0);
        bonus.Node.Offset = new Vector2(8, 0);
    }
}

/// <summary>Puts round plates with an icon or a short text on them.</summary>
public static class Disc
{
    /// <summary>A flat disc in a colour of the theme.</summary>
    public static Plate Flat(Node parent, float size, ThemeColor tone, string? icon = null, float iconSize = 0, ThemeColor? ink = null)
    {
        var disc = Sized(Cards.Put(parent, tone), size);
        if (icon != null) Pictures.Icon(disc.Node, icon, iconSize, ink);
        return disc;
    }

    /// <summary>A disc that stands on a lip, as buttons do, but can't be pressed by itself.</summary>
    public static Plate Raised(Node parent, float size, ButtonColors colors, float depth = 4, bool glows = true) =>
        Sized(new Node("Disc", parent).Add(new Plate { Radius = Plate.Pill }), size).Themed(p =>
        {
            p.Fill = new Gradient(Tones.Of(colors.Light), Tones.Of(colors.Face));
            p.Lip = new Line(depth, Tones.Of(colors.Lip));
            p.Shadows = glows ? Elevation.Below(Tones.Of(colors.Lip)) : [];
        });

    private static Plate Sized(Plate plate, float size)
    {
        plate.Node.Size = new Vector2(size);
        plate.Node.Add(new LayoutItem { MinWidth = size, MinHeight = size, PreferredWidth = size, PreferredHeight = size });
        return plate;
    }
}
