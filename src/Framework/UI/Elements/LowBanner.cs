namespace Twinsight.Framework.UI.Elements;

/// <summary>Another part of the game in one line: a low coloured card with a picture, a few words and a button, for a column.</summary>
public sealed class LowBanner : Component
{
    private LowBanner(Text title, Text note, SimpleButton? button) => (Title, Note, Button) = (title, note, button);

    /// <summary>Of all cards that take a line after a won level.</summary>
    public static float Height => Measures.Of(74, phone: 52);

    public Text Title { get; }

    /// <summary>The small words below the title.</summary>
    public Text Note { get; }

    /// <summary>Null where there is nothing to be done.</summary>
    public SimpleButton? Button { get; }

    /// <param name="button">Null for none.</param>
    public static LowBanner Put(Node column, (SKColor First, SKColor Last) colors, string icon, Words title, Words note, Words? button)
    {
        var card = new Node("Banner", column);
        card.Add(new Plate
        {
            Radius = Measures.Of(24, phone: 20),
            Fill = new Gradient(colors.First, colors.Last, Angle: 120),
            TopLine = new Line(2, SKColors.White.WithAlpha(64))
        })
            .Themed(plate => plate.Shadows = Elevation.Low);
        card.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height });
        card.Add(new Row { Padding = new Padding(Measures.Of(16, phone: 12), 0), Spacing = Measures.Of(12, phone: 10), Align = new Vector2(0, 0.5f) });
        Pictures.Icon(card, icon, Measures.Of(50, phone: 40));
        var words = new Node("Words", card);
        words.Add(new Column { Align = new Vector2(0, 0.5f) });
        words.Add(new LayoutItem { FlexibleWidth = 1 });
        var heading = Labels.Line(words, TypeStyle.H3.At(Measures.Of(18, phone: 16)).In(Tone.White), title);
        var line = Labels.Line(words, TypeStyle.Caption.At(13).In(Tone.White), note);
        return card.Add(new LowBanner(heading, line,
            button is { } press ? Buttons.Put(card, ButtonColors.White, press, size: Measures.Of(ButtonSize.Small, phone: new ButtonSize(36, 15, 18))) : null));
    }
}
