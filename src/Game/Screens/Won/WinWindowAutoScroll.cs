namespace Twinsight.Game;

/// <summary>Shows the player the coins while they grow, and then the picture again. Whoever has touched the page is left alone.</summary>
/// <remarks>It stands on the node of the page's scroll area, before it: what the area does with the wheel is not heard by others.</remarks>
public sealed class WinWindowAutoScroll : Component, IWheelListener
{
    private const float Seconds = 0.5f;

    private Tween? _tween;
    private bool _userInteraction;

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
        if (App.Current.Input.WentDown) LeaveAlone();
    }

    private void LeaveAlone()
    {
        _userInteraction = true;
        _tween?.Stop();
    }

    /// <param name="position">0 is the end of the page.</param>
    private void ScrollTo(float position)
    {
        if (_userInteraction) return;
        _tween?.Stop();
        _tween = Node.Need<ScrollArea>().PositionTo(new Vector2(0, position), Seconds).Ease(Easing.InOutSine);
    }
}
