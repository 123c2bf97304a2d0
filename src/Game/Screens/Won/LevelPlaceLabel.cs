namespace Twinsight.Game;

/// <summary>Shows on the upper edge of a won picture where the level belongs: its stage and number, or a feature with its icon.</summary>
public sealed class LevelPlaceLabel : Component
{
    private readonly Row _row;
    private readonly Image _icon;
    private readonly Text _words, _level;

    private LevelPlaceLabel(Row row, Image icon, Text words, Text level) => (_row, _icon, _words, _level) = (row, icon, words, level);

    public static float Height => 36 * Scale;

    private static float Scale => Measures.Of(1, phone: 0.88f);

    public static LevelPlaceLabel Put(Node parent)
    {
        // Flat, because raised elements are buttons.
        var node = new Node("Place", parent) { Active = false }.Add(new Plate { Radius = Plate.Pill }).Themed(static plate => plate.Color = Tones.Surface).Node;
        node.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height });
        var row = node.Add(new Row { Align = new Vector2(0.5f) });
        node.FitContent();
        var icon = Pictures.Icon(node, "calendar", 24 * Scale, Tone.TealText);
        var style = TypeStyle.H3.WithSize(17 * Scale);
        return node.Add(new LevelPlaceLabel(row, icon, Labels.Line(node, style, Words.Plain("")), Labels.Line(node, style, Words.Plain(""))));
    }

    /// <summary>Shows a stage, the level's number, and the number of the stage's last level.</summary>
    public void ShowStage(int stage, int level, int last)
    {
        Show(hasIcon: false, Words.Format("game_stage", stage));
        _words.In(Tone.Ink2);
        _level.Node.Active = true;
        _level.SetText(Words.Plain($"{level}/{last}"));
    }

    public void ShowIconAndText(string icon, Words words)
    {
        Show(hasIcon: true, words);
        _icon.ShowIcon(icon);
    }

    /// <param name="icon">An icon with colours of its own.</param>
    public void ShowIconAndText(Picture icon, Words words)
    {
        Show(hasIcon: true, words);
        _icon.Picture = icon;
        _icon.In(Tone.White);
    }

    private void Show(bool hasIcon, Words words)
    {
        Node.Active = true;
        _icon.Node.Active = hasIcon;
        _level.Node.Active = false;
        _row.Spacing = (hasIcon ? 8 : 14) * Scale;
        _row.Padding = new Padding((hasIcon ? 10 : 16) * Scale, 0, 16 * Scale, 0);
        _words.SetText(words);
    }
}
