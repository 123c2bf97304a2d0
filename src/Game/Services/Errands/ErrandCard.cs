namespace Twinsight.Game;

/// <summary>Shows an errand on a card in the dusk. Whoever has seen enough clicks, and gets the thing at once.</summary>
public sealed class ErrandCard : Component, IClickListener
{
    private const float Frame = 10, Margin = 16, From = 0.92f;
    private const double RiseSeconds = 0.3;

    // The first second belongs to the click that asked for it.
    private const double Deaf = 1;

    // Fast enough for nobody to wait, slow enough to see that the thing comes.
    private const float Haste = 12;

    private readonly Action _brought;
    private readonly Node _place;
    private double _seen;
    private bool _isHurried, _isOver;

    private ErrandCard(Node place, Action brought) => (_place, _brought) = (place, brought);

    /// <param name="brought">Called once: when the thing was brought, or when something else takes the page away.</param>
    public static ErrandCard Put(Node page, Errand errand, string wanted, Action brought)
    {
        page.Add(new InputCatcher());
        var veil = new Node("Veil", page).Stretch().Add(new Veil { IsAutomatic = true });
        var place = new Node("Place", page);
        var card = Cards.Popup(place).Node;
        card.Name = "Card";
        card.Size = new Vector2(Errand.Width + 2 * Frame, Errand.Height + 2 * Frame);
        veil.Light(() => card);
        var picture = new Node("Picture", card) { Size = new Vector2(Errand.Width, Errand.Height) };
        picture.Add(new Mask { Radius = 32 - Frame });
        // Clocks and scores keep their sides, and so do the stories.
        picture.Add(new LocalizedRectNode());
        var over = new Node("Over", card) { Size = picture.Size };
        over.Add(new LocalizedRectNode());
        var shown = page.Add(new ErrandCard(place, brought));
        card.Scale = new Vector2(From);
        card.ScaleTo(1, RiseSeconds).Ease(Easing.OutBack).InRealTime();
        errand.Begin(picture, over, wanted).OnEnd(shown.End);
        return shown;
    }

    void IClickListener.OnClick(Pointer pointer) => Hurry();

    protected override void OnUpdate()
    {
        var (clock, input) = (App.Current.Clock, App.Current.Input);
        _seen += clock.RealDelta;
        if (input.WasPressed(Key.Escape) || input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) Hurry();
        if (_isHurried) App.Current.Tweens.Hasten(Node, clock.RealDelta * (Haste - 1));
    }

    protected override void OnResize() => _place.Scale = new Vector2(Math.Min(1, (Node.Width - 2 * Margin) / (Errand.Width + 2 * Frame)));

    // Whatever takes the page away, somebody waits for its end.
    protected override void OnDestroy() => End();

    private void Hurry()
    {
        if (_seen >= Deaf) _isHurried = true;
    }

    private void End()
    {
        if (_isOver) return;
        _isOver = true;
        if (!IsDead) Afterimage.Leave();
        _brought();
    }
}
