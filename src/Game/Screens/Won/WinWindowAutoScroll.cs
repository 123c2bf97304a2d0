namespace Twinsight.Game;

/// <summary>Where the page of a won level is longer than the screen, takes the player along to the coins while they grow, and back to the picture.</summary>
/// <remarks>It stands on the node of the page's scroll area, before it: what the area does with the wheel is not heard by others.</remarks>
public sealed class WinWindowAutoScroll : Component, IWheelListener
{
    private const float Seconds = 0.5f;

    private Tween? _tween;
    private bool _isTurned;

    public void Follow(WinProgressView progress)
    {
        progress.ProgressShowing += () => ScrollTo(0);
        progress.ProgressCompleted += () => ScrollTo(1);
    }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        LeaveAlone();
        return false;
    }

    protected override void OnUpdate()
    {
        if (Node.Need<ScrollArea>().IsDragged) LeaveAlone();
    }

    private void LeaveAlone()
    {
        _isTurned = true;
        _tween?.Stop();
    }

    /// <summary>Whoever has turned the page is left alone.</summary>
    private void ScrollTo(float position)
    {
        if (_isTurned) return;
        _tween?.Stop();
        _tween = Node.Need<ScrollArea>().PositionTo(new Vector2(0, position), Seconds).Ease(Easing.InOutSine);
    }
}
