namespace Twinsight.Game;

/// <summary>A disc with an icon, and a pill with a number.</summary>
internal static class CountMedal
{
    /// <param name="side">The position of the pill on the disc's lower edge: -1 for left, 0 for the middle.</param>
    public static Node Put(Node parent, string icon, float size, Words count, float side)
    {
        var medal = Disc.Flat(parent, size, Tone.Surface).Themed(static p => p.Shadows = Elevation.Middle).Node;
        Pictures.Icon(Disc.Flat(medal, size - 14, Tone.HoneySoft).Node, icon, MathF.Round(size * 0.6f));
        var pill = Cards.Put(medal, Tone.DeepCoral).Themed(static p => p.Edge = new Line(4, Tones.Surface)).Node;
        pill.Add(new LayoutItem { MinHeight = 42, PreferredHeight = 42 });
        pill.Add(new Row { Padding = new Padding(14, 0), Align = new Vector2(0.5f) });
        pill.FitContent();
        pill.Anchor = new Vector2(0.5f, 0);
        pill.Offset = new Vector2(side * size * 0.42f, size * 0.12f);
        Labels.Line(pill, TypeStyle.H3.WithSize(19).In(Tone.White), count);
        return medal;
    }
}
