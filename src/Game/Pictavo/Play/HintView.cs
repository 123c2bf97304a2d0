namespace Twinsight.Game.Pictavo;

/// <summary>Shows the player where a piece of the current group belongs, until the player takes a piece.</summary>
public sealed class HintView
{
    private const double HandDelay = 0.3;

    private readonly LevelPlay _play;
    private readonly ScrollView _deck;
    private readonly GuidingHand _hand;

    public HintView(LevelPlay play, ScrollView deck, GuidingHand hand)
    {
        (_play, _deck, _hand) = (play, deck, hand);
        play.Events.PieceTaken += OnGet;
        play.Events.PieceReleased += _ => EndUseHint();
        play.Events.PieceEnteredDeck += OnPieceOccupy;
    }

    /// <summary>Whether a hint can be shown: a group is being placed, all its pieces have entered the deck, and no hint is shown yet.</summary>
    public bool CanUseHint =>
        _play is { IsPending: false, DraggablePieceUsingInHint: null, CurrentGroup: { } group }
            && !group.DraggablePieces.Exists(static piece => piece.State == PieceState.Hidden);

    /// <summary>Whether all pieces have stopped moving, so that the player can see which piece the hand takes.</summary>
    public bool IsDeckAtRest => _play.LevelData.Groups.TrueForAll(
        static group => group.DraggablePieces.TrueForAll(static piece => piece.State is PieceState.InDeck or PieceState.Hidden));

    public void TryUseHint()
    {
        if (_play.CurrentGroup?.DraggablePieces is not [var piece, ..]) return;
        _play.DraggablePieceUsingInHint = piece;
        _deck.ScrollTo(piece);
        if (piece.State == PieceState.InDeck) _hand.Show(piece, HandDelay);
    }

    private void OnGet(DraggablePiece piece)
    {
        _hand.Stop();
        if (piece != _play.DraggablePieceUsingInHint) EndUseHint();
    }

    private void OnPieceOccupy(DraggablePiece piece)
    {
        if (piece == _play.DraggablePieceUsingInHint) _hand.Show(piece, HandDelay);
    }

    private void EndUseHint() => _play.DraggablePieceUsingInHint = null;
}
