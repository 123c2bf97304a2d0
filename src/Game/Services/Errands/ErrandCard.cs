namespace Twinsight.Game;

/// <summary>Shows an errand on a card over the darkened screen. A click or a key fast-forwards to the end.</summary>
public sealed class ErrandCard : Component, IClickListener
{
    private const float Frame = 10, Margin = 16;

    // The size for which the pictures were painted. Smaller windows scale the card down.
    private const float MaxPictureWidth = 760;
    private const double RiseSeconds = 0.34, SinkSeconds = 0.2;

    // Clicks in the first second are ignored, because they may belong to the click that started the errand.
    private const double IgnoredClickSeconds = 1;

    // The first frames are long because the pictures are being read. Count only this much of a frame, so that a double click is still ignored.
    private const float MaxCountedFrame = 0.1f;

    // Fast enough that the player doesn't have to wait, and slow enough to see the reward arrive.
    private const float FastForwardSpeed = 12;

    private readonly PopupBackdrop _backdrop;
    private readonly Node _place;
    private readonly Action _onBrought;
    private double _secondsShown;
    private bool _isFastForwarding, _hasEnded;

    private ErrandCard(PopupBackdrop backdrop, Node place, Action brought) => (_backdrop, _place, _onBrought) = (backdrop, place, brought);

    // The vertical offset at which the card and its glow are below the screen.
    private float HiddenOffset => -(Node.Height / 2 + Errand.Height);

    /// <param name="brought">Called once: when the reward was brought, or when the page is removed earlier.</param>
    public static ErrandCard Put(Node page, Errand errand, string wanted, Action brought)
    {
        page.Add(new InputCatcher());
        var backdrop = new Node("Backdrop", page).Stretch().Add(new PopupBackdrop { IsAutomatic = true, Colors = BackdropColors.Celebration });
        var place = new Node("Place", page);
        var card = Cards.Popup(place).Node;
        card.Name = "Card";
        card.Size = new Vector2(Errand.Width + 2 * Frame, Errand.Height + 2 * Frame);
        // Light the page instead of the card, because the card is still moving in.
        backdrop.Light(() => page);
        var picture = new Node("Picture", card) { Size = new Vector2(Errand.Width, Errand.Height) };
        picture.Add(new Mask { Radius = 32 - Frame });
        // The scenes are not mirrored in right-to-left languages.
        picture.Add(new LocalizedRectNode());
        var over = new Node("Over", card) { Size = picture.Size };
        over.Add(new LocalizedRectNode());
        var shown = page.Add(new ErrandCard(backdrop, place, brought));
        shown.SlideIn();
        errand.Start(picture, over, wanted).OnEnd(shown.SlideOut);
        return shown;
    }

    void IClickListener.OnClick(Pointer pointer) => FastForward();

    protected override void OnUpdate()
    {
        var (clock, input) = (App.Current.Clock, App.Current.Input);
        _secondsShown += Math.Min(clock.RealDelta, MaxCountedFrame);
        if (input.WasPressed(Key.Escape) || input.WasPressed(Key.Enter) || input.WasPressed(Key.Space)) FastForward();
        if (_isFastForwarding) App.Current.Tweens.SkipAhead(Node, clock.RealDelta * (FastForwardSpeed - 1));
    }

    protected override void OnResize()
    {
        float wide = (Node.Width - 2 * Margin) / (Errand.Width + 2 * Frame), high = (Node.Height - 2 * Margin) / (Errand.Height + 2 * Frame);
        _place.Scale = new Vector2(Math.Min(MaxPictureWidth / Errand.Width, Math.Min(wide, high)));
    }

    // The caller waits for the callback, even if the page is removed early.
    protected override void OnDestroy() => End();

    private void FastForward()
    {
        if (_secondsShown >= IgnoredClickSeconds) _isFastForwarding = true;
    }

    // The card only moves. Without a graphics card, scaling or fading it would mean redrawing it in every frame.
    private void SlideIn()
    {
        _backdrop.Node.Add(new Group { Alpha = 0 }).AlphaTo(1, PopupBackdrop.Seconds).InRealTime();
        _place.Offset = new Vector2(0, HiddenOffset);
        _place.OffsetYTo(0, RiseSeconds).Ease(Easing.OutBackBy(0.8f)).After(0.03).InRealTime();
    }

    private void SlideOut()
    {
        _backdrop.Node.GetOrAdd<Group>().AlphaTo(0, SinkSeconds).InRealTime();
        _place.OffsetYTo(HiddenOffset, SinkSeconds).Ease(Easing.InQuad).InRealTime().OnEnd(End);
    }

    private void End()
    {
        if (_hasEnded) return;
        _hasEnded = true;
        _onBrought();
    }
}
