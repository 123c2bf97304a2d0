namespace Twinsight.Engine;

/// <summary>A component that is called when a pointer is pressed on its node, and when that pointer is released anywhere.</summary>
public interface IPressListener
{
    void OnPress(Pointer pointer);

    void OnRelease(Pointer pointer) { }
}
