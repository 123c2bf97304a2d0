namespace Twinsight.Framework.UI.Elements;

/// <summary>Tells when a drag on its node begins and ends.</summary>
public sealed class DragListener : Component, IDragListener
{
    public event Action? DragStarted;
    public event Action? DragEnded;

    public void OnDragBegin(Pointer pointer) => DragStarted?.Invoke();

    public void OnDrag(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) => DragEnded?.Invoke();
}
