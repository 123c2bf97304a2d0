using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>One stage of a picture: the pieces that are placed together, and what comes to the picture with them.</summary>
public sealed class PieceGroup(string name)
{
    private const double EffectSeconds = 0.5;

    private readonly List<OriginalPiece> _effects = [];

    /// <summary>Its place among the groups.</summary>
    public int Number { get; } = NumberOf(name);

    /// <summary>The pieces that are not placed yet, the lowest layer first.</summary>
    public List<DraggablePiece> DraggablePieces { get; } = [];

    /// <summary>How many pieces it had at the beginning.</summary>
    public int PiecesCount { get; private set; }

    /// <summary>How much of it is placed, from 0 to 1.</summary>
    public float Progress => 1 - (float)DraggablePieces.Count / Math.Max(1, PiecesCount);

    /// <summary>The place among the groups that stands at the end of a name.</summary>
    private static int NumberOf(string name) =>
        int.TryParse(name.Split(' ')[^1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Adds what comes by itself when the group is done.</summary>
    public void AddEffect(OriginalPiece effect) => _effects.Add(effect);

    /// <summary>Mixes what lies in the same layer, so that a picture is not always put together in the same order.</summary>
    public void Begin()
    {
        PiecesCount = DraggablePieces.Count;
        DraggablePieces.ShuffleMe();
        var sorted = DraggablePieces.OrderBy(static piece => piece.LayerOrder).ToList();
        DraggablePieces.Clear();
        DraggablePieces.AddRange(sorted);
    }

    public void GroupCompleted()
    {
        foreach (var effect in _effects) effect.Show(EffectSeconds);
    }
}
