namespace Twinsight.Game;

/// <summary>
/// Says on the upper edge of a won picture where the player is: a stage and its number, or a part of the game
/// with its icon. It is there when it has something to say.
/// </summary>
public sealed class PlacePill : Component
{
    private readonly Row _row;
    private readonly Image _icon;
    private readonly Text _words, _number;

    private PlacePill(Row row, Image icon, Text words, Text number) => (_row, _icon, _words, _number) = (row, icon, words, number);

    public static float Height => 36 * Scale;

    private static float Scale => Measures.Of(1, phone: 0.88f);

    public static PlacePill Put(Node parent)
    {
        var plate = new Node("Place", parent) { Active = false }.Add(new Plate { Radius = Plate.Pill }).Themed(static plate =>
            (plate.Color, plate.Lip, plate.Shadows) = (Tones.Surface, new Line(3, Tones.Lip), [new Shadow(0, 8, 18, new SKColor(0x42, 0x1C, 0x34, 51))]));
        var node = plate.Node;
        node.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height });
        var row = node.Add(new Row { Spacing = 8 * Scale, Align = new Vector2(0.5f) });
        node.FitContent();
        var icon = Pictures.Icon(node, "calendar", 24 * Scale, Tone.TealText);
        var style = TypeStyle.H3.At(17 * Scale);
        return node.Add(new PlacePill(row, icon, Labels.Line(node, style, Words.Plain("")), Labels.Line(node, style, Words.Plain(""))));
    }

    /// <param name="words">Quieter than the number, if there is one.</param>
    public void Say(Words words, Words? number = null)
    {
        Show(hasIcon: false, words);
        _words.In(number == null ? Tone.Ink : Tone.Ink2);
        _number.Node.Active = number != null;
        if (number is { } known) _number.Say(known);
    }

    public void Say(string icon, Words words)
    {
        Show(hasIcon: true, words);
        _icon.ShowIcon(icon);
    }

    /// <param name="icon">Has colours of its own.</param>
    public void Say(Picture icon, Words words)
    {
        Show(hasIcon: true, words);
        _icon.Picture = icon;
        _icon.In(Tone.White);
    }

    private void Show(bool hasIcon, Words words)
    {
        Node.Active = true;
        _icon.Node.Active = hasIcon;
        _number.Node.Active = false;
        _row.Padding = new Padding((hasIcon ? 10 : 16) * Scale, 0, 16 * Scale, 0);
        _words.Say(words);
    }
}
