namespace Twinsight.Engine;

/// <summary>A component that hears when a pointer went down and up again on its node.</summary>
public interface IClickListener
{
    /// <summary>Comes before the end of a drag, so <see cref="Pointer.IsDragging"/> tells a tap from a drag on the same node.</summary>
    void OnClick(Pointer pointer);
}
