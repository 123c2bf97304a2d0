namespace Twinsight.Engine;

/// <summary>A component that hears the mouse wheel and two fingers on a trackpad.</summary>
public interface IWheelListener
{
    /// <summary>Takes the turn (in notches, right and up being positive), or returns false to leave it to the nodes above.</summary>
    bool OnWheel(Pointer pointer, Vector2 notches);
}
