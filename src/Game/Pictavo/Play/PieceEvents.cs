namespace Twinsight.Game.Pictavo;

/// <summary>What happens to the pieces of a picture while it is put together. Whoever has a part in it raises these, and whoever wants to know joins.</summary>
public sealed class PieceEvents
{
    /// <summary>The player has taken a piece out of the deck.</summary>
    public Action<DraggablePiece>? GetPiece { get; set; }

    /// <summary>The player no longer holds a piece, wherever it goes now.</summary>
    public Action<DraggablePiece>? LetGoPiece { get; set; }

    /// <summary>A piece is in its place.</summary>
    public Action<DraggablePiece>? MatchPiece { get; set; }

    /// <summary>A moment after that.</summary>
    public Action<DraggablePiece>? PutPieceAnimated { get; set; }

    /// <summary>A piece has come to rest in the deck.</summary>
    public Action<DraggablePiece>? PieceOccupyInDeck { get; set; }

    /// <summary>A piece is back in the deck after a try.</summary>
    public Action<DraggablePiece>? PieceReturnToDeck { get; set; }

    /// <summary>A group begins.</summary>
    public Action<PieceGroup>? ShowGroup { get; set; }

    /// <summary>A group is done.</summary>
    public Action<PieceGroup>? HideGroup { get; set; }

    /// <summary>The picture is finished and comes alive.</summary>
    public Action? Reward { get; set; }
}
