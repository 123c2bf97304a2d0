using System.Globalization;

namespace Twinsight.Game.Pictavo;

/// <summary>A group of pieces that are placed together, with the effects that appear when the group is complete.</summary>
public sealed class PieceGroup(string name)
{
    private const double EffectSeconds = 0.5;

    private readonly List<OriginalPiece> _effects = [];

    /// <summary>The number that decides the order of the groups.</summary>
    public int Number { get; } = NumberOf(name);

    /// <summary>The pieces not placed yet, the lowest layer first.</summary>
    public List<DraggablePiece> DraggablePieces { get; } = [];

    /// <summary>The number of pieces at the beginning.</summary>
    public int PiecesCount { get; private set; }

    /// <summary>The placed part of the group, from 0 to 1.</summary>
    public float Progress => 1 - (float)DraggablePieces.Count / Math.Max(1, PiecesCount);

    /// <summary>Returns the number at the end of a group's name.</summary>
    private static int NumberOf(string name) =>
        int.TryParse(name.Split(' ')[^1], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : 0;

    /// <summary>Adds a part of the picture that appears when the group is complete.</summary>
    public void AddEffect(OriginalPiece effect) => _effects.Add(effect);

    /// <summary>Sorts the pieces by layer, in random order within a layer, so that the order differs each time.</summary>
    public void PreparePieces()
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
