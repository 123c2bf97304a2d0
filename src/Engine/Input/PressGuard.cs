namespace Twinsight.Engine;

/// <summary>
/// Decides whether a press counts for the node under the pointer. It doesn't when that node has only just appeared there, or
/// when the press continues a series of clicks that began while another node was there.
/// </summary>
internal sealed class PressGuard
{
    // Seconds: how long a new node ignores presses, and also the pause that ends a series of clicks. MaxSeconds: how long a button ignores such
    // a series; a costly one never takes it if it began before the button appeared. ScrollSeconds: how long presses count in any case after the
    // wheel was turned.
    private const double Seconds = 0.4, MaxSeconds = 3, ScrollSeconds = 1;

    // In the desktop's units. Neither a finger nor a shaking hand clicks twice at exactly the same point.
    private const float FingerWidth = 24;

    // The node that the series began on, and the last one under a press. Weak, because a closed window would otherwise stay in memory until the
    // next click.
    private readonly WeakReference<Node?> _seriesNode = new(null), _pressed = new(null);

    private Node? _seen;
    private Vector2 _place = new(float.NaN), _seriesPlace, _pressPlace = new(float.NaN), _releasePlace;
    private double _seenAt = double.NegativeInfinity, _pressedSince, _seriesSince, _releasedAt, _expectedUntil = double.NegativeInfinity;

    private static Clock Clock => App.Current.Clock;

    // A click that came during a long frame may be as old as that frame.
    private bool IsSeries => Clock.RealNow > _expectedUntil && Clock.RealNow - Clock.RealDelta - _releasedAt < Seconds - 1e-6
        && IsNear(_pressPlace) && IsNear(_releasePlace);

    /// <summary>Notes what lies under the pointer. Called whenever the pointer or the tree has moved.</summary>
    /// <param name="taker">The node that a click there would reach.</param>
    public void Track(Vector2 place, Node? taker)
    {
        if (place != _place) _seenAt = double.NegativeInfinity;
        else if (taker != _seen && Clock.RealNow > _expectedUntil) _seenAt = Clock.RealNow;
        (_seen, _place) = (taker, place);
    }

    /// <summary>Returns whether a press counts where <see cref="Track"/> was called last.</summary>
    public bool TryPress()
    {
        // The root stands for a place without anything to click.
        var root = App.Current.Root;
        var target = _seen ?? root;
        if (!(_pressed.TryGetTarget(out var pressed) && pressed == target)) _pressedSince = Clock.RealNow;
        _pressed.SetTarget(target);
        bool isSeries = IsSeries;
        if (!isSeries) _seriesSince = Clock.RealNow;
        bool hasIgnoredEnough = Clock.RealNow - _pressedSince >= MaxSeconds && target.Get<Button>() is { } button
            && (!button.IsCostly || _seriesSince >= button.SeenAt);
        if (isSeries && !hasIgnoredEnough
            && !(_seriesNode.TryGetTarget(out var meant) && meant == (Input.FindTarget<IClickListener>(App.Current.Input.NodeAt(_seriesPlace)) ?? root)))
            return false;
        _seriesNode.SetTarget(target);
        _seriesPlace = _place;
        return Clock.RealNow - _seenAt >= Seconds;
    }

    /// <summary>Notes where the pointer had gone down, and where it goes up now. After a drag, a click at either end doesn't continue a series.</summary>
    public void Release(Vector2 pressPlace, Vector2 place) => (_pressPlace, _releasePlace, _releasedAt) = (pressPlace, place, Clock.RealNow);

    /// <summary>Lets presses count at once for a while, because the player moves the nodes under the pointer with the wheel.</summary>
    public void AllowPresses() => _expectedUntil = Clock.RealNow + ScrollSeconds;

    /// <summary>Forgets the node under the pointer. Called when the mouse has left the window or the finger was lifted.</summary>
    public void Reset() => (_seen, _place) = (null, new Vector2(float.NaN));

    private bool IsNear(Vector2 place) => Vector2.Distance(_place, place) < FingerWidth * App.Current.Screen.Density;
}
