namespace Twinsight.LiveOps;

/// <summary>
/// Moves something for as long as it is seen. All such things move at the same moments, twenty
/// times a second: without a graphics card every picture of the screen counts.
/// </summary>
/// <param name="show">Told the seconds that have passed.</param>
internal sealed class IdleMotion(Action<float> show) : Component
{
    private const int Rate = 20;

    private long _first = -1, _last = -1;

    /// <summary>Goes from 0 to 1 and back in some seconds.</summary>
    public static float Wave(float time, float seconds) => (1 - MathF.Cos(MathF.Tau * time / seconds)) / 2;

    protected override void OnEnable() => _first = _last = -1;

    protected override void OnUpdate()
    {
        long now = (long)(App.Current.Clock.RealNow * Rate);
        if (now == _last) return;
        if (_first < 0) _first = now;
        // It stands still as long as nobody is there, and goes on from the same place.
        bool rests = App.Current.Input.Liveliness == 0;
        if (rests) _first += now - _last;
        _last = now;
        if (rests) return;
        show((now - _first) / (float)Rate);
    }
}
