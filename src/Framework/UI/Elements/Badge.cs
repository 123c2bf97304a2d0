namespace Twinsight.Framework.UI.Elements;

/// <summary>A small pill with a number or text at the upper right corner of an element, for example for news.</summary>
public sealed class Badge : Component
{
    private const float Ring = 2.5f, Over = 5;

    private readonly Text _text;

    private Badge(Text text) => _text = text;

    /// <summary>The text of the badge; null hides the badge.</summary>
    public Words? Text
    {
        set
        {
            Node.Active = value != null;
            if (value is { } words) _text.SetText(words);
        }
    }

    /// <summary>The number on the badge; 0 hides the badge.</summary>
    public int Count
    {
        set => Text = value == 0 ? default(Words?) : (Words)value;
    }

    /// <summary>Adds a badge to the corner of a node. It stays hidden until a text or number is set.</summary>
    public static Badge Put(Node host)
    {
        // On a button, attach it to the body, so that it moves down with the button when pressed.
        var body = host.Get<SimpleButton>() == null ? null : host.GetBelow<ButtonBody>(inactive: true)?.Node;
        var badge = Pill(body ?? host, 22, 13, Tone.Badge, Ring);
        badge.Node.Anchor = badge.Node.Pivot = Vector2.One;
        badge.Node.Offset = new Vector2(Over + Ring);
        badge.Text = null;
        return badge;
    }

    /// <summary>Creates a pill with an outline. It is as wide as its text, but at least as wide as it is high.</summary>
    internal static Badge Pill(Node parent, float height, float textSize, Tone tone, float ring, ThemeColor? outline = null)
    {
        var node = Cards.Put(parent, outline ?? Tone.Surface).Node;
        node.Name = "Badge";
        float whole = height + 2 * ring;
        node.Add(new LayoutItem { Ignored = true, MinWidth = whole, MinHeight = whole, PreferredHeight = whole });
        node.Add(new Row { Padding = new Padding(ring + MathF.Round(height * 0.3f), 0), Align = new Vector2(0.5f) });
        node.FitContent();
        var face = Cards.Put(node, tone).Node.Stretch(ring, ring, ring, ring);
        face.Add(new LayoutItem { Ignored = true });
        return node.Add(new Badge(Labels.Line(node, TypeStyle.H3.WithSize(textSize).In(Tone.White), Words.Plain(""))));
    }
}
