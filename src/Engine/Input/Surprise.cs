namespace Twinsight.Engine;

/// <summary>
/// Detects when a clickable node appears or moves under a pointer that hasn't moved. A press shortly after that is ignored, because the player
/// meant what was there before.
/// </summary>
internal sealed class Surprise
{
    private const double Seconds = 0.4, ScrollSeconds = 1;

    // A finger doesn't touch exactly the same point twice, so a second touch within this distance counts as the same place.
    private const float FingerWidth = 24;

    private Node? _seen;
    private Vector2 _place = new(float.NaN);
    private double _at = double.NegativeInfinity, _expectedUntil = double.NegativeInfinity;
    private double? _leftAt;

    /// <summary>Whether the node under the pointer has only just appeared there.</summary>
    public bool IsFresh => Now - _at < Seconds;

    private static double Now => App.Current.Clock.RealNow;

    /// <param name="taker">The node that would receive a click at this place.</param>
    public void See(Vector2 place, Node? taker)
    {
        bool isHere = _leftAt is { } left
            ? Now - left < Seconds && Vector2.Distance(place, _place) < FingerWidth * App.Current.Screen.Density
            : place == _place;
        if (!isHere) _at = double.NegativeInfinity;
        else if (taker != _seen && Now > _expectedUntil) _at = Now;
        (_seen, _place, _leftAt) = (taker, place, null);
    }

    /// <summary>Allows nodes to move under the pointer for a moment, because the player is turning the wheel.</summary>
    public void Expect() => _expectedUntil = Now + ScrollSeconds;

    /// <summary>Remembers when the finger was lifted.</summary>
    public void Leave() => _leftAt ??= Now;
}
