namespace Twinsight.LiveOps;

/// <summary>
/// Animates something while it is visible. All idle motions update in the same frames,
/// 20 times a second, because each redrawn frame is expensive without a graphics card.
/// </summary>
/// <param name="show">Called with the elapsed seconds.</param>
internal sealed class IdleMotion(Action<float> show) : Component
{
    private const int Rate = 20;

    private long _firstFrame = -1, _lastFrame = -1;

    /// <summary>Returns a value that moves from 0 to 1 and back within the given seconds.</summary>
    public static float Wave(float time, float seconds) => (1 - MathF.Cos(MathF.Tau * time / seconds)) / 2;

    protected override void OnEnable() => _firstFrame = _lastFrame = -1;

    protected override void OnUpdate()
    {
        long now = (long)(App.Current.Clock.RealNow * Rate);
        if (now == _lastFrame) return;
        if (_firstFrame < 0) _firstFrame = now;
        // Pause while the player is away, and continue from the same position.
        bool rests = App.Current.Input.DecorationSpeed == 0;
        if (rests) _firstFrame += now - _lastFrame;
        _lastFrame = now;
        if (rests) return;
        show((now - _firstFrame) / (float)Rate);
    }
}
