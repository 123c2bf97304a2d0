namespace Twinsight.Engine;

/// <summary>A component that is called when a pointer that was pressed on its node moves.</summary>
public interface IDragListener
{
    /// <summary>Called when a pointer was pressed on the node, before it is known whether it will drag.</summary>
    void OnDragPossible(Pointer pointer) { }

    void OnDragBegin(Pointer pointer);

    void OnDrag(Pointer pointer);

    void OnDragEnd(Pointer pointer);
}
