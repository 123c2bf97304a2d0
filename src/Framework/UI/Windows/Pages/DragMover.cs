namespace Twinsight.Framework.UI.Windows;

/// <summary>Lets a strip follow the finger that drags over its frame.</summary>
internal sealed class DragMover(Node strip) : Component, IDragListener
{
    public void OnDragBegin(Pointer pointer) { }

    public void OnDrag(Pointer pointer)
    {
        float way = Node.FromScreen(pointer.Position).X - Node.FromScreen(pointer.Position - pointer.Movement).X;
        strip.Offset = strip.Offset with { X = strip.Offset.X + way };
    }

    public void OnDragEnd(Pointer pointer) { }
}
