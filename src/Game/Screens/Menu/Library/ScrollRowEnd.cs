/*
 * Builds a card with an icon, two texts and a button once, in Put, and from then on only moves it.
 * Put also subscribes the caller's action to the button, so what a click does is decided outside.
 * SetSides must follow, because it gives the card its place and height in the cell.
 */
namespace Twinsight.Game;

/// <summary>Stands below the last level when all are won: says so, and offers any of them by chance.</summary>
public sealed class ScrollRowEnd : ListCell
{
    private const float IconSize = 84;

    private readonly Node _card;

    private ScrollRowEnd(Node card) => _card = card;

    /// <summary>
    /// SetSides gives the card this height. It is larger on phones, where icon, words and button
    /// are stacked.
    /// </summary>
    public static float Height => Measures.Of(132, phone: 268);

    public static ScrollRowEnd Put(Node node, Action onClick)
    {
        var card = Cards.Card(node).Node;
        // Chosen only while building: an existing card keeps its column or row.
        card.Add<Chain>(Measures.IsPhone
            ? new Column { Padding = new Padding(16), Spacing = 10, Align = new Vector2(0.5f) }
            : new Row { Padding = new Padding(24, 0), Spacing = 20, Align = new Vector2(0, 0.5f) });
        Disc.Flat(card, IconSize, Tone.VioletSoft, "gift-color", 60);
        var words = new Node("Words", card);
        words.Add(new Column { Spacing = 4, ExpandWidth = true });
        words.Add(new LayoutItem { FlexibleWidth = 1, PreferredWidth = 200, Priority = 2 });
        var title = Labels.H2(words, AlertTexts.AllLevelsTitle);
        var text = Labels.Put(words, TypeStyle.Body.In(Tone.Ink2), AlertTexts.AllLevelsText);
        title.HasEvenLines = text.HasEvenLines = true;
        if (Measures.IsPhone) title.Align = text.Align = TextAlign.Centred;
        Buttons.Primary(card, "main_button_random", "play").Subscribe(onClick);
        return new ScrollRowEnd(card);
    }

    /// <param name="left">How far the card is from both sides.</param>
    public void SetSides(float left) => _card.Stretch(left, 0, left).Inset(Edge.Top, 0, Height);
}
