/*
 * Shows six small animations on a grid of cards and, below them, two prints under an overlay with
 * two openings. Most effects are components added to an icon or node and then run by themselves.
 * The waving figure is the exception: Wave starts it and starts it again after each round.
 */
namespace Twinsight.Gallery;

/// <summary>Small animated elements, and the dark overlay with two holes.</summary>
internal static class EffectsPage
{
    [GalleryPage("effects", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        var body = Body(page);
        string[] names = ["Waiting", "Turning", "Quarter by quarter", "Dropping in", "Today", "All is well"];
        var cards = new Node[names.Length];
        for (int i = 0; i < names.Length; i++)
        {
            // The remainder gives the column and the division the row: card 4 is in column 1 of
            // row 1, at 360, 300.
            cards[i] = Cards.Card(body).At(40 + i % 3 * 320, 40 + i / 3 * 260, 300, 240).Node;
            Note(cards[i], names[i], 0, 208, 300);
        }
        Pictures.Icon(cards[0], "search", 72, Tone.Coral).Node.Add(new LoaderRotationAnimation());
        Pictures.Icon(cards[1], "gear", 72, Tone.Teal).Node.Add(new ImageRotate(6));
        var clock = Disc.Flat(cards[2], 96, Tone.HoneySoft).Node;
        var hand = new Node("Hand", clock);
        // The bar reaches from 38 above the hand's origin to 2 below it and is centred across, so
        // turning the hand swings it around its lower end.
        Cards.Put(hand, Tone.Ink).At(-3, -38, 6, 40);
        clock.Add(new DynamicTimer(hand));
        Pictures.Icon(cards[3], "gift-color", 96).Node.Add(new MovingObject(0.8f, 120));
        Disc.Flat(cards[4], 96, Tone.VioletSoft);
        Labels.Line(cards[4], TypeStyle.H1.In(Tone.VioletText), Words.Plain("")).Node.Add(new DayToTextComponent());
        var figure = Emotion5Animator.Put(cards[5]);
        figure.Node.Scale = new Vector2(0.8f);
        // The state must be saved before the first wave, since Wave restores it before each
        // repeat.
        figure.SaveInitialState();
        Wave(figure);

        var prints = new Node("Prints", body).At(40, 560, 940, 180);
        for (int i = 0; i < 2; i++) Print.Put(prints, DemoPictures.Level()).At(i * 480, 0, 460, 180);
        var highlight = new Node("Highlight", prints).Stretch().Add(new HighlightImageComponent());
        // The positions are shares of the strip, close to the middle of each print: 230 / 940 is
        // about 0.245 and 710 / 940 about 0.755.
        highlight.SetParams(new Vector2(0.24f, 0.45f), new Vector2(0.75f, 0.45f), 0.12f);
    }

    /// <summary>
    /// Repeats without end: when the tween finishes, it waits 1.5 seconds, restores the saved pose
    /// and starts a new tween. Each round is started from a later callback, so the calls don't pile
    /// up on the stack.
    /// </summary>
    private static void Wave(Emotion5Animator figure) => figure.CreateEmotionTween().OnEnd(() => Tween.Call(1.5, () =>
    {
        figure.RestoreInitialState();
        Wave(figure);
    }, figure));
}
