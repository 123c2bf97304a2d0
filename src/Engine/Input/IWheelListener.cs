namespace Twinsight.Engine;

/// <summary>A component that handles the mouse wheel and two-finger scrolling on a trackpad.</summary>
public interface IWheelListener
{
    /// <summary>Handles the wheel, in notches (right and up are positive). Returns false to pass it on to the nodes above.</summary>
    bool OnWheel(Pointer pointer, Vector2 notches);
}
