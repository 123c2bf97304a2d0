namespace Twinsight.Engine;

/// <summary>A component that hears when a pointer comes over its node and when it leaves.</summary>
public interface IHoverListener
{
    void OnHover(Pointer pointer);

    void OnLeave(Pointer pointer);
}
