namespace Twinsight.Engine;

/// <summary>A component that is called when a pointer enters or leaves its node.</summary>
public interface IHoverListener
{
    void OnHover(Pointer pointer);

    void OnLeave(Pointer pointer);
}
