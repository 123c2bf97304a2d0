namespace Twinsight.Engine;

/// <summary>A component that hears when a pointer goes down on its node, and when that pointer goes up, wherever it is by then.</summary>
public interface IPressListener
{
    void OnPress(Pointer pointer);

    void OnRelease(Pointer pointer) { }
}
