namespace Twinsight.Framework.UI.Elements;

/// <summary>A small pill with a short text, such as the time that is left.</summary>
public sealed class Chip : Component
{
    private readonly Text _text;

    private Chip(Text text) => _text = text;

    public Words Text
    {
        set => _text.Say(value);
    }

    public static Chip Put(Node parent, Words words, string? icon = null, Tone tone = Tone.HoneySoft, Tone ink = Tone.Ink)
    {
        var node = Cards.Put(parent, tone).Node;
        node.Name = "Chip";
        node.Add(new LayoutItem { MinHeight = 26, PreferredHeight = 26 });
        node.Add(new Row { Padding = new Padding(10, 0), Spacing = 5, Align = new Vector2(0.5f) });
        node.FitContent();
        if (icon != null) Pictures.Icon(node, icon, 16, ink);
        return node.Add(new Chip(Labels.Line(node, TypeStyle.H3.At(13).In(ink), words)));
    }
}
