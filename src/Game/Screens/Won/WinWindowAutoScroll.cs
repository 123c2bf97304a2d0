namespace Twinsight.Game;

/// <summary>Where not all of the page has room, shows the player the coins while they grow, and then the way on, which stands below them. Whoever scrolls is left alone.</summary>
/// <remarks>It stands on the node of the page's scroll area, before it: what the area does with the wheel is not heard by others.</remarks>
public sealed class WinWindowAutoScroll : Component, IWheelListener
{
    private const float Seconds = 0.5f;

    private Tween? _tween;
    private bool _userInteraction;

    public void Follow(WinProgressView progress) => progress.ProgressShowing += ShowEnd;

    /// <summary>Scrolls to the end of the page.</summary>
    public void ShowEnd()
    {
        if (_userInteraction) return;
        _tween?.Stop();
        _tween = Node.Need<ScrollArea>().PositionTo(Vector2.Zero, Seconds).Ease(Easing.InOutSine);
    }

    public bool OnWheel(Pointer pointer, Vector2 notches)
    {
        LeaveAlone();
        return false;
    }

    // A click only hurries what is celebrated.
    protected override void OnUpdate()
    {
        if (Node.Need<ScrollArea>().IsDragged) LeaveAlone();
    }

    private void LeaveAlone()
    {
        _userInteraction = true;
        _tween?.Stop();
    }
}
