namespace Twinsight.Framework.UI.Elements;

/// <summary>A small pill with a short text, such as the time that is left.</summary>
public sealed class Chip : Component
{
    private const float FontSize = 13, SmallFontSize = 11;

    private readonly Plate _plate;
    private readonly Text _text;

    private Chip(Plate plate, Node? icon, Text text) => (_plate, Icon, _text) = (plate, icon, text);

    /// <summary>Before the words; null without one.</summary>
    public Node? Icon { get; }

    public Words Text
    {
        set => _text.Say(value);
    }

    /// <summary>Leaves only the words, and smaller ones, where there is no room for a pill.</summary>
    public bool IsPlain
    {
        set
        {
            _plate.Enabled = !value;
            Icon?.Active = !value;
            _text.FontSize = value ? Measures.Of(FontSize, phone: SmallFontSize) : FontSize;
        }
    }

    public static Chip Put(Node parent, Words words, string? icon = null, ThemeColor? tone = null, ThemeColor? ink = null)
    {
        var plate = Cards.Put(parent, tone ?? Tone.HoneySoft);
        var node = plate.Node;
        node.Name = "Chip";
        node.Add(new LayoutItem { MinHeight = 26, PreferredHeight = 26 });
        node.Add(new Row { Padding = new Padding(10, 0), Spacing = 5, Align = new Vector2(0.5f) });
        node.FitContent();
        var picture = icon == null ? null : Pictures.Icon(node, icon, 16, ink).Node;
        return node.Add(new Chip(plate, picture, Labels.Line(node, TypeStyle.H3.At(FontSize).In(ink ?? Tone.Ink), words)));
    }
}
