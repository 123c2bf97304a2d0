namespace Twinsight.Engine;

/// <summary>The mouse or a finger, as the interface's components see it. All positions are pixels of the screen, y upwards.</summary>
public sealed class Pointer
{
    internal Pointer(int number) => Number = number;

    /// <summary>0 is the mouse or the first finger.</summary>
    public int Number { get; }

    public Vector2 Position { get; internal set; }

    /// <summary>How far it moved since the components last heard of it.</summary>
    public Vector2 Movement { get; internal set; }

    /// <summary>Where it last went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    public bool IsDown { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>The node under it, as of the start of this frame or its last press or release.</summary>
    public Node? Over { get; internal set; }

    /// <summary>
    /// The node that was under it when it went down. It is known until the frame is over in which it went up: a quick
    /// click ends before components look at it.
    /// </summary>
    public Node? Pressed { get; internal set; }

    internal Node? PressTaker { get; set; }
    internal Node? ClickTaker { get; set; }
    internal Node? DragTaker { get; set; }
    internal Node? HoverTaker { get; set; }
    internal bool IsKnown { get; set; }
    internal Surprise Surprise { get; } = new();

    /// <summary>
    /// Called when a drag begins: leaves it to the next node above the one given that listens for drags. False when there is none.
    /// </summary>
    public bool PassDrag(Node from)
    {
        if (Input.Taker<IDragListener>(from.Parent) is not { } taker) return false;
        Input.Tell<IDragListener>(taker, this, static (l, p) => l.OnDragPossible(p));
        Input.OfferDrag(this, taker);
        return true;
    }

    /// <summary>The position in a node's own coordinates.</summary>
    public Vector2 In(Node node) => node.FromScreen(Position);

    /// <summary>Where it last went down, in a node's own coordinates.</summary>
    public Vector2 PressedIn(Node node) => node.FromScreen(PressPosition);
}
