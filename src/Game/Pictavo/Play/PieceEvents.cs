namespace Twinsight.Game.Pictavo;

/// <summary>The events of the pieces while a picture is put together. Several classes raise them and subscribe to them.</summary>
public sealed class PieceEvents
{
    /// <summary>Raised when the player takes a piece out of the deck.</summary>
    public Action<DraggablePiece>? PieceTaken { get; set; }

    /// <summary>Raised when the player stops holding a piece, whether it is placed or returns to the deck.</summary>
    public Action<DraggablePiece>? PieceReleased { get; set; }

    /// <summary>Raised when a piece snaps into its place.</summary>
    public Action<DraggablePiece>? MatchPiece { get; set; }

    /// <summary>Raised a moment after a piece has snapped into its place, when its animation is over.</summary>
    public Action<DraggablePiece>? PieceSettled { get; set; }

    /// <summary>Raised when a piece has reached its place in the deck.</summary>
    public Action<DraggablePiece>? PieceEnteredDeck { get; set; }

    /// <summary>Raised when a piece is back in the deck after it was released elsewhere.</summary>
    public Action<DraggablePiece>? PieceReturnedToDeck { get; set; }

    /// <summary>Raised when the player can start to place a group.</summary>
    public Action<PieceGroup>? GroupShown { get; set; }

    /// <summary>Raised a moment after a group was completed.</summary>
    public Action<PieceGroup>? GroupHidden { get; set; }

    /// <summary>Raised when the picture is finished and its animations start.</summary>
    public Action? Reward { get; set; }
}
