namespace Twinsight.Game;

/// <summary>Takes the player along to the coins while they grow, and at last to the buttons, so that there is always a way on to be seen.</summary>
/// <remarks>It stands on the node of the page's scroll area, before it: what the area does with the wheel is not heard by others.</remarks>
public sealed class WinWindowAutoScroll : Component, IWheelListener
{
    private const float Seconds = 0.5f;

    private Tween? _tween;
    private bool _isTurned, _hasWayOn;

    /// <summary>Whoever has turned the page is left alone until there are buttons.</summary>
    public void Follow(WinProgressView progress) => progress.ProgressShowing += () =>
    {
        if (!_isTurned) ScrollToEnd();
    };

    /// <summary>To be called when the buttons come.</summary>
    public void ShowWayOn()
    {
        _hasWayOn = true;
        ScrollToEnd();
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

    protected override void OnResize()
    {
        if (_hasWayOn) ScrollToEnd();
    }

    private void LeaveAlone()
    {
        _isTurned = true;
        _tween?.Stop();
    }

    private void ScrollToEnd()
    {
        _tween?.Stop();
        _tween = Node.Need<ScrollArea>().PositionTo(Vector2.Zero, Seconds).Ease(Easing.InOutSine);
    }
}
