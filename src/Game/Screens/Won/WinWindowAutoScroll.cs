namespace Twinsight.Game;

/// <summary>Scrolls a page that is longer than the screen to the coins while their bar fills, and then back to the picture.</summary>
/// <remarks>Must be added to the node before the scroll area, because the area doesn't pass on the wheel events that it handles.</remarks>
public sealed class WinWindowAutoScroll : Component, IWheelListener
{
    private const float Seconds = 0.5f;

    private Tween? _tween;
    private bool _hasPlayerScrolled;

    public void SubscribeTo(WinProgressView progress)
    {
        progress.ProgressShowing += () => ScrollTo(0);
        progress.ProgressCompleted += () => ScrollTo(1);
    }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        StopAutoScroll();
        return false;
    }

    protected override void OnUpdate()
    {
        if (Node.GetOrAdd<ScrollArea>().IsDragged) StopAutoScroll();
    }

    private void StopAutoScroll()
    {
        _hasPlayerScrolled = true;
        _tween?.Stop();
    }

    /// <summary>Scrolls the page, unless the player has already scrolled it.</summary>
    private void ScrollTo(float position)
    {
        if (_hasPlayerScrolled) return;
        _tween?.Stop();
        _tween = Node.GetOrAdd<ScrollArea>().PositionTo(new Vector2(0, position), Seconds).Ease(Easing.InOutSine);
    }
}
