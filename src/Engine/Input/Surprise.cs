namespace Twinsight.Engine;

/// <summary>
/// Notices when something to click has come under a pointer that stayed where it was. Whoever presses a moment
/// later still means what was there before.
/// </summary>
internal sealed class Surprise
{
    private const double Seconds = 0.4, ScrollSeconds = 1;

    // A finger never comes back to quite the same place.
    private const float FingerWidth = 24;

    private Node? _seen;
    private Vector2 _place = new(float.NaN);
    private double _at = double.NegativeInfinity, _expectedUntil = double.NegativeInfinity;
    private double? _leftAt;

    /// <summary>Whether the player can't have known yet what is under the pointer now.</summary>
    public bool IsFresh => Now - _at < Seconds;

    private static double Now => App.Current.Clock.RealNow;

    /// <param name="taker">What a click there would reach.</param>
    public void See(Vector2 place, Node? taker)
    {
        bool isHere = _leftAt is { } left
            ? Now - left < Seconds && Vector2.Distance(place, _place) < FingerWidth * App.Current.Screen.Density
            : place == _place;
        if (!isHere) _at = double.NegativeInfinity;
        else if (taker != _seen && Now > _expectedUntil) _at = Now;
        (_seen, _place, _leftAt) = (taker, place, null);
    }

    /// <summary>The player lets things move under the pointer himself, with the wheel.</summary>
    public void Expect() => _expectedUntil = Now + ScrollSeconds;

    /// <summary>The finger has left the screen.</summary>
    public void Leave() => _leftAt ??= Now;
}
