namespace Twinsight.Engine;

/// <summary>A component that hears when a pointer that went down on its node moves.</summary>
public interface IDragListener
{
    /// <summary>The pointer went down here; it may begin to drag or not.</summary>
    void OnDragPossible(Pointer pointer) { }

    void OnDragBegin(Pointer pointer);

    void OnDrag(Pointer pointer);

    void OnDragEnd(Pointer pointer);
}
