namespace Twinsight.Framework.UI.Elements;

/// <summary>The round picture at the upper edge of a popup.</summary>
/// <param name="Icon">The name of the icon. Single-colour icons are drawn in the colour <paramref name="Ink"/>.</param>
/// <param name="Bonus">A short text in the corner, such as "+1". It makes the medallion larger.</param>
public sealed record Medallion(string Icon, ThemeColor? Disc = null, ThemeColor? Ink = null, string? Bonus = null)
{
    public float Size { get; init; } = Bonus == null ? 112 : 136;

    /// <summary>The size of the icon; null for a size that fits the disc. Set it for icons that are not square.</summary>
    public float? IconSize { get; init; }

    /// <summary>The colour of the outline around <see cref="Bonus"/>.</summary>
    public ThemeColor Outline { get; init; } = Tone.Surface;

    /// <summary>How much of the height is above the popup's edge; null for half of it.</summary>
    public float? Above { get; init; }

    /// <summary>Adds the medallion's parts to a node of the medallion's size.</summary>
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

/// <summary>Creates round plates with an icon or short text.</summary>
public static class Disc
{
    /// <summary>Creates a flat disc.</summary>
    public static Plate Flat(Node parent, float size, ThemeColor tone, string? icon = null, float iconSize = 0, ThemeColor? ink = null)
    {
        var disc = Sized(Cards.Put(parent, tone), size);
        if (icon != null) Pictures.Icon(disc.Node, icon, iconSize, ink);
        return disc;
    }

    /// <summary>Creates a disc with a raised edge like a button. It is not clickable itself.</summary>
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
