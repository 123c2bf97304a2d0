namespace Twinsight.Engine;

/// <summary>The mouse or a finger. All positions are in pixels of the screen, y upwards.</summary>
public sealed class Pointer
{
    internal Pointer(int number) => Number = number;

    /// <summary>The pointer's number; 0 is the mouse or the first finger.</summary>
    public int Number { get; }

    public Vector2 Position { get; internal set; }

    /// <summary>The movement since the last event.</summary>
    public Vector2 Movement { get; internal set; }

    /// <summary>The position where the pointer was last pressed.</summary>
    public Vector2 PressPosition { get; internal set; }

    public bool IsDown { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The node under the pointer, as of the start of this frame or the last press or release.</summary>
    public Node? HoveredNode { get; internal set; }

    /// <summary>
    /// The node on which the pointer was pressed. It stays set until the end of the frame of the release, so that components can still read it
    /// after a quick click.
    /// </summary>
    public Node? PressedNode { get; internal set; }

    internal Node? PressTarget { get; set; }
    internal Node? ClickTarget { get; set; }
    internal Node? DragTarget { get; set; }
    internal Node? HoverTarget { get; set; }
    internal bool HasPosition { get; set; }
    internal PressGuard PressGuard { get; } = new();

    /// <summary>Passes a drag on to the next node above that listens for drags. Call it when a drag starts. Returns false when there is none.</summary>
    public bool PassDrag(Node from)
    {
        if (Input.FindTarget<IDragListener>(from.Parent) is not { } taker) return false;
        Input.NotifyListeners<IDragListener>(taker, this, static (l, p) => l.OnDragPossible(p));
        Input.OfferDrag(this, taker);
        return true;
    }

    /// <summary>Returns the pointer's position in a node's own coordinates.</summary>
    public Vector2 In(Node node) => node.FromScreen(Position);

    /// <summary>Returns the position of the last press in a node's own coordinates.</summary>
    public Vector2 PressPositionIn(Node node) => node.FromScreen(PressPosition);
}
