namespace Twinsight.Game;

/// <summary>
/// Controls the speed of the animations after a win, in the level and on the page after it. The first win is shown at normal
/// speed, later ones faster, and a click, Enter or Space skips to the end.
/// </summary>
/// <remarks>Added to a window, it speeds up all tweens there, so the animations themselves don't need to know about it.</remarks>
public sealed class Feast : Component
{
    // Skipping still takes a few frames, because steps that wait for an earlier one only start in the next frame.
    private const float Later = 2.4f, AtOnce = 60;

    // Clicks are ignored for a moment, because the player may still be tapping after the last difference.
    private const float Deaf = 0.5f, AfterEnd = 1;

    private static readonly PerApp<Feast> Last = new();

    private float _pace = 1, _heard, _left;

    /// <summary>The current speed factor of the win animations, or that of the last ones.</summary>
    public static float Pace => Last.Value?._pace ?? 1;

    /// <summary>Whether the player has skipped the animations.</summary>
    public bool IsCut => _pace == AtOnce;

    /// <param name="isFirst">Whether this is the player's first win.</param>
    public void Begin(bool isFirst) => Begin(isFirst ? 1 : Later, Deaf);

    /// <summary>Continues at the speed of the previous window.</summary>
    public void GoOn() => Begin(Pace, 0);

    /// <summary>Called when the buttons have appeared; returns to normal speed a second later.</summary>
    public void End()
    {
        if (_left == float.PositiveInfinity) _left = AfterEnd;
    }

    /// <summary>Returns to normal speed immediately, because the window is closing.</summary>
    public void Stop() => _left = 0;

    protected override void OnUpdate()
    {
        if (_left <= 0) return;
        float delta = App.Current.Clock.RealDelta;
        if (_left == float.PositiveInfinity && (_heard -= delta) <= 0) Listen();
        _left -= delta;
        if (_pace > 1) App.Current.Tweens.Hasten(Node, delta * (_pace - 1));
    }

    private void Begin(float pace, float deaf) => (Last.Value, _pace, _heard, _left) = (this, pace, deaf, float.PositiveInfinity);

    private void Listen()
    {
        var input = App.Current.Input;
        if (IsCut || !input.WentDown && !input.WasPressed(Key.Enter) && !input.WasPressed(Key.Space)) return;
        _pace = AtOnce;
        SoundsManager.StopAll();
    }
}
