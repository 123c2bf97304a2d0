namespace Twinsight.Framework.UI.Elements;

/// <summary>A small close button in the upper right corner of a card.</summary>
public static class CloseButton
{
    public const float Size = 28;

    private const float Edge = 14;

    public static Button Put(Node card, ThemeColor? face = null, ThemeColor? ink = null)
    {
        var place = Disc.Flat(card, Size, face ?? Tone.Well).AtRight(Edge, Edge);
        place.Node.Name = "Close";
        place.Node.GetOrAdd<LayoutItem>().Ignored = true;
        // The button is small on phones, so clicks on the corner of the card count too.
        new Node("Around", place.Node).Stretch(-Edge, -Edge, -Edge, -Edge).Add(new Plate { Color = SKColors.Transparent });
        var pressed = new Node("Pressed", place.Node).Stretch().Add(new Plate { Radius = Plate.Pill }).In(Tone.Line);
        Pictures.Icon(place.Node, "close", Size / 2, ink ?? Tone.Ink2);
        var colors = new ControlColors { Normal = Clear, Hovered = Clear, Selected = Clear, Disabled = Clear, Seconds = 0 };
        return place.Node.Add(new Button { Target = pressed, Colors = colors });
    }

    private static SKColor Clear => SKColors.White.WithAlpha(0);
}
