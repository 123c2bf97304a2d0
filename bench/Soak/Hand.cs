using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak;

/// <summary>How a player does what he has decided to do: with the mouse, unless he has another hand.</summary>
internal class Hand(GameStage stage)
{
    protected GameStage Stage { get; } = stage;

    protected Headless Game => Stage.Game;

    /// <summary>Presses something, and says where that was.</summary>
    public virtual string Press(Way way)
    {
        // Afterwards it may be gone.
        string path = way.Node.Path;
        Game.TapAt(way.Point);
        return $"presses {path}";
    }

    /// <inheritdoc cref="GameStage.TapDifference"/>
    public virtual void TapDifference(int index) => Stage.TapDifference(index);

    /// <summary>Brings into view what lies beyond an edge.</summary>
    public virtual void Scroll(Vector2 place, Vector2 notches) => Game.Wheel(place, notches);

    /// <summary>Takes a piece out of the deck and brings it to its place in the picture.</summary>
    public virtual void Place(DraggablePiece piece, GameView table, ScrollView deck)
    {
        deck.ScrollTo(piece);
        Game.StepSeconds(0.4);
        Vector2 from = piece.Node.ToScreen(Vector2.Zero), up = table.ToScreen(new Vector2(0, 100)) - table.ToScreen(Vector2.Zero);
        var to = table.ToScreen(piece.OriginalPiece.Node.Position);
        Game.Push(InputKind.Down, from);
        for (int i = 1; i <= 5; i++) Game.Push(InputKind.Move, from + up * i / 5);
        for (int i = 1; i <= 8; i++) Game.Push(InputKind.Move, Vector2.Lerp(from + up, to, i / 8f));
        Game.Push(InputKind.Up, to);
    }
}
