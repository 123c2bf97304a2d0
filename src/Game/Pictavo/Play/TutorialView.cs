namespace Twinsight.Game.Pictavo;

/// <summary>Shows a hand that drags a piece to its place when the player has been idle for a while in the first picture.</summary>
public sealed class TutorialView
{
    private const double ScrollSeconds = 0.3;

    private readonly LevelPlay _play;
    private readonly ScrollView _deck;
    private readonly GuidingHand _hand;
    private readonly double _delay;
    private Tween? _waiting;
    private bool _isHolding, _isRunning;

    public TutorialView(LevelPlay play, ScrollView deck, GuidingHand hand, double delay)
    {
        (_play, _deck, _hand, _delay) = (play, deck, hand, delay);
        play.Events.PieceEnteredDeck += _ => Animate();
        play.Events.PieceReleased += _ =>
        {
            _isHolding = false;
            Animate();
        };
        play.Events.PieceTaken += _ =>
        {
            _isHolding = true;
            StopAnimate();
        };
        deck.Swiped += Animate;
    }

    /// <summary>Raised when the hand appears.</summary>
    public event Action? Displayed;

    /// <summary>Whether the hand is visible or about to appear.</summary>
    public bool IsRunning => _isRunning && _play.CurrentGroup != null;

    private void StopAnimate()
    {
        _waiting?.Stop();
        _hand.Stop();
        _isRunning = false;
    }

    private void Animate()
    {
        StopAnimate();
        if (_isHolding) return;
        _isRunning = true;
        _waiting = Tween.Call(_delay, Show, _hand);
    }

    private void Show()
    {
        // The player may have left the picture already, with an ad being shown before the menu.
        if (!_hand.Node.ActiveInTree) return;
        if (_play.IsPending || _play.CurrentGroup?.DraggablePieces.Find(static piece => piece.State == PieceState.InDeck) is not { } piece) return;
        _deck.ScrollTo(piece);
        _hand.Show(piece, ScrollSeconds);
        Displayed?.Invoke();
    }
}
