namespace Twinsight.Engine;

/// <summary>A component that is called when a pointer was pressed and released on its node.</summary>
public interface IClickListener
{
    /// <summary>
    /// Called before <see cref="IDragListener.OnDragEnd"/>, so <see cref="Pointer.IsDragging"/> tells whether the click was the end of a drag.
    /// </summary>
    void OnClick(Pointer pointer);
}
