namespace Twinsight.Game;

/// <summary>
/// Controls the speed of the animations after a win, in the level and on the page after it. The first win is shown at normal
/// speed, later ones faster, and a click, Enter or Space skips to the end.
/// </summary>
/// <remarks>Added to a window, it speeds up all tweens there, so the animations themselves don't need to know about it.</remarks>
public sealed class WinAnimationSpeed : Component
{
    // Skipping still takes a few frames, because steps that wait for an earlier one only start in the next frame.
    private const float RepeatedWinSpeed = 2.4f, SkipSpeed = 60;

    // Clicks are ignored for a moment, because the player may still be tapping after the last difference.
    private const float IgnoredClickSeconds = 0.5f, EndDelay = 1;

    private static readonly PerApp<WinAnimationSpeed> Last = new();

    private float _speed = 1, _ignoredClickSeconds, _left;

    /// <summary>The current speed factor of the win animations, or that of the last ones.</summary>
    public static float CurrentSpeed => Last.Value?._speed ?? 1;

    /// <summary>Whether the player has skipped the animations.</summary>
    public bool IsSkipped => _speed == SkipSpeed;

    /// <param name="isFirst">Whether this is the player's first win.</param>
    public void Start(bool isFirst) => Start(isFirst ? 1 : RepeatedWinSpeed, IgnoredClickSeconds);

    /// <summary>Continues at the speed of the previous window.</summary>
    public void StartAtPreviousSpeed() => Start(CurrentSpeed, 0);

    /// <summary>Called when the buttons have appeared; returns to normal speed a second later.</summary>
    public void End()
    {
        if (_left == float.PositiveInfinity) _left = EndDelay;
    }

    /// <summary>Returns to normal speed immediately, because the window is closing.</summary>
    public void Stop() => _left = 0;

    protected override void OnUpdate()
    {
        if (_left <= 0) return;
        float delta = App.Current.Clock.RealDelta;
        if (_left == float.PositiveInfinity && (_ignoredClickSeconds -= delta) <= 0) CheckForSkip();
        _left -= delta;
        if (_speed > 1) App.Current.Tweens.SkipAhead(Node, delta * (_speed - 1));
    }

    private void Start(float pace, float deaf) => (Last.Value, _speed, _ignoredClickSeconds, _left) = (this, pace, deaf, float.PositiveInfinity);

    private void CheckForSkip()
    {
        var input = App.Current.Input;
        if (IsSkipped || !input.HasTouchStarted && !input.WasPressed(Key.Enter) && !input.WasPressed(Key.Space)) return;
        _speed = SkipSpeed;
        SoundsManager.StopAll();
    }
}
