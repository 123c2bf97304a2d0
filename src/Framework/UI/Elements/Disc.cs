namespace Twinsight.Framework.UI.Elements;

/// <summary>Puts round plates with an icon or a short text on them.</summary>
public static class Disc
{
    /// <summary>A flat disc in a tone of the theme.</summary>
    public static Plate Flat(Node parent, float size, Tone tone, string? icon = null, float iconSize = 0, Tone? ink = null)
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
