namespace Twinsight.Framework.UI.Elements;

/// <summary>A small pill with a short text, for example the time left.</summary>
public sealed class Chip : Component
{
    private const float FontSize = 13, SmallFontSize = 11, Side = 10, IconSize = 16, Gap = 5, Height = 26, PlainHeight = 20;

    private readonly Plate _plate;
    private readonly Text _text;

    private Chip(Plate plate, Node? icon, Text text) => (_plate, Icon, _text) = (plate, icon, text);

    /// <summary>The icon before the text; null if there is none.</summary>
    public Node? Icon { get; }

    /// <summary>The width including the icon, if there is enough room.</summary>
    public float FullWidth => _text.PreferredWidth + 2 * Side + (Icon == null ? 0 : IconSize + Gap);

    public Words Text
    {
        set => _text.SetText(value);
    }

    /// <summary>Whether to show only the text, because there is not enough room for the pill. On phones, the text is smaller then.</summary>
    public bool IsPlain
    {
        set
        {
            _plate.Enabled = !value;
            Icon?.Active = !value;
            _text.FontSize = value ? Measures.Of(FontSize, phone: SmallFontSize) : FontSize;
            SetHeight(Node, value ? PlainHeight : Height);
        }
    }

    public static Chip Put(Node parent, Words words, string? icon = null, ThemeColor? tone = null, ThemeColor? ink = null)
    {
        var plate = Cards.Put(parent, tone ?? Tone.HoneySoft);
        var node = plate.Node;
        node.Name = "Chip";
        SetHeight(node, Height);
        node.Add(new Row { Padding = new Padding(Side, 0), Spacing = Gap, Align = new Vector2(0.5f) });
        node.FitContent();
        var picture = icon == null ? null : Pictures.Icon(node, icon, IconSize, ink).Node;
        return node.Add(new Chip(plate, picture, Labels.Line(node, TypeStyle.H3.WithSize(FontSize).In(ink ?? Tone.Ink), words)));
    }

    private static void SetHeight(Node node, float height)
    {
        var item = node.GetOrAdd<LayoutItem>();
        item.MinHeight = item.PreferredHeight = height;
    }
}
