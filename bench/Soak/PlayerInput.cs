using Twinsight.Game.Pictavo;

namespace Twinsight.Bench.Soak;

/// <summary>Performs the actions of a simulated player with the mouse. Subclasses can use another input device.</summary>
internal class PlayerInput(GameStage stage)
{
    protected GameStage Stage { get; } = stage;

    protected Headless Game => Stage.Game;

    /// <summary>Presses a control, and returns a description of what was done.</summary>
    public virtual string Press(ClickTarget target)
    {
        // Read the path first, because the click may remove the node.
        string path = target.Node.Path;
        Game.TapAt(target.Point);
        return $"presses {path}";
    }

    /// <inheritdoc cref="GameStage.TapDifference"/>
    public virtual void TapDifference(int index) => Stage.TapDifference(index);

    /// <summary>Scrolls what lies at a place on the screen.</summary>
    public virtual void Scroll(Vector2 place, Vector2 notches) => Game.TurnWheel(place, notches);

    /// <summary>Takes a piece from the deck and puts it in its place in the picture.</summary>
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
