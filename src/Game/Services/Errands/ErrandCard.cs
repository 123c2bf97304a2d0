namespace Twinsight.Game;

/// <summary>Shows an errand on a card in the dusk. Whoever has seen enough clicks, and gets the thing at once.</summary>
public sealed class ErrandCard : Component, IClickListener
{
    private const float Frame = 10, Margin = 16;

    // As large as the pictures were painted for, where the window has room.
    private const float WidestPicture = 760;
    private const double RiseSeconds = 0.34, SinkSeconds = 0.2;

    // The first second belongs to the click that asked for it.
    private const double Deaf = 1;

    // While the drawings are read nothing is seen, and a double click has its second half.
    private const float LongestStep = 0.1f;

    // Fast enough for nobody to wait, slow enough to see that the thing comes.
    private const float Haste = 12;

    private readonly Veil _veil;
    private readonly Node _place;
    private readonly Action _brought;
    private double _seen;
    private bool _isHurried, _isOver;

    private ErrandCard(Veil veil, Node place, Action brought) => (_veil, _place, _brought) = (veil, place, brought);

    // Where the card is below the screen, with its glow.
    private float Below => -(Node.Height / 2 + Errand.Height);

    /// <param name="brought">Called once: when the thing was brought, or when something else takes the page away.</param>
    public static ErrandCard Put(Node page, Errand errand, string wanted, Action brought)
    {
        page.Add(new InputCatcher());
        var veil = new Node("Veil", page).Stretch().Add(new Veil { IsAutomatic = true, Dusk = Dusk.Night });
        var place = new Node("Place", page);
        var card = Cards.Popup(place).Node;
        card.Name = "Card";
        card.Size = new Vector2(Errand.Width + 2 * Frame, Errand.Height + 2 * Frame);
        // Not from the card, which is on its way there.
        veil.Light(() => page);
        var picture = new Node("Picture", card) { Size = new Vector2(Errand.Width, Errand.Height) };
        picture.Add(new Mask { Radius = 32 - Frame });
        // Clocks and scores keep their sides, and so do the stories.
        picture.Add(new LocalizedRectNode());
        var over = new Node("Over", card) { Size = picture.Size };
        over.Add(new LocalizedRectNode());
        var shown = page.Add(new ErrandCard(veil, place, brought));
        shown.Rise();
        errand.Begin(picture, over, wanted).OnEnd(shown.Sink);
        return shown;
    }

    void IClickListener.OnClick(Pointer pointer) => Hurry();

    protected override void OnUpdate()
    {
        var (clock, input) = (App.Current.Clock, App.Current.Input);
        _seen += Math.Min(clock.RealDelta, LongestStep);
        if (input.WasPressed(Key.Escape) || input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) Hurry();
        if (_isHurried) App.Current.Tweens.Hasten(Node, clock.RealDelta * (Haste - 1));
    }

    protected override void OnResize()
    {
        float wide = (Node.Width - 2 * Margin) / (Errand.Width + 2 * Frame), high = (Node.Height - 2 * Margin) / (Errand.Height + 2 * Frame);
        _place.Scale = new Vector2(Math.Min(WidestPicture / Errand.Width, Math.Min(wide, high)));
    }

    // Whatever takes the page away, somebody waits for its end.
    protected override void OnDestroy() => End();

    private void Hurry()
    {
        if (_seen >= Deaf) _isHurried = true;
    }

    // It only moves: without a graphics card, a large card that grows or fades would be painted anew in every frame.
    private void Rise()
    {
        _veil.Node.Add(new Group { Alpha = 0 }).AlphaTo(1, Veil.Seconds).InRealTime();
        _place.Offset = new Vector2(0, Below);
        _place.OffsetYTo(0, RiseSeconds).Ease(Easing.OutBackBy(0.8f)).After(0.03).InRealTime();
    }

    private void Sink()
    {
        _veil.Node.Need<Group>().AlphaTo(0, SinkSeconds).InRealTime();
        _place.OffsetYTo(Below, SinkSeconds).Ease(Easing.InQuad).InRealTime().OnEnd(End);
    }

    private void End()
    {
        if (_isOver) return;
        _isOver = true;
        _brought();
    }
}
