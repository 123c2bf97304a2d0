namespace Twinsight.Game;

/// <summary>A timer that counts game time and is updated every frame.</summary>
/// <param name="delay">The duration in seconds; -1 for a timer that never ends.</param>
/// <param name="onProgress">Called every frame with the seconds that have passed and the duration.</param>
public sealed class Timer(string key, int delay, Action<float, int> onProgress, Action onEnd)
{
    public const int Endless = -1;

    public string Key => key;

    public int Delay => delay;

    /// <summary>The seconds that have passed.</summary>
    public float ActualDelay { get; internal set; }

    public bool IsPause { get; internal set; }

    internal Action OnEnd => onEnd;

    internal Action<float, int> OnProgress => onProgress;
}

/// <summary>Runs the game's timers, which are identified by their keys. Calls with an unknown key are ignored.</summary>
public sealed class TimerManager(ZentHelper zentHelper)
{
    private readonly List<(Timer Timer, Routine Run)> _timers = [];

    /// <summary>Raised with the key of a timer and whether it was paused (true) or resumed (false).</summary>
    public event Action<string, bool>? PauseStateChanged;

    public void AddNewTimer(Timer timer)
    {
        if (_timers.Exists(t => t.Timer == timer)) Log.Error($"The timer {timer.Key} has already been added.");
        else _timers.Add((timer, zentHelper.Run(Count(timer))));
    }

    public Timer? Get(string key) => IndexOf(key) is var index and >= 0 ? _timers[index].Timer : null;

    /// <summary>Adds time to a timer. A timer that has ended starts again.</summary>
    public void AddTime(string key, float count)
    {
        if (IndexOf(key) is not (var index and >= 0)) return;
        var (timer, run) = _timers[index];
        run.Stop();
        timer.ActualDelay -= count;
        _timers[index] = (timer, zentHelper.Run(Count(timer)));
    }

    /// <summary>Takes time from a timer, at most as much as is left.</summary>
    public void ChangeTimer(string key, float count)
    {
        if (Get(key) is { } timer) timer.ActualDelay = Math.Min(timer.ActualDelay + count, timer.Delay);
    }

    public void Pause(string key, bool pauseState)
    {
        if (Get(key) is not { } timer) return;
        timer.IsPause = pauseState;
        PauseStateChanged?.Invoke(key, pauseState);
    }

    /// <summary>Stops and removes a timer.</summary>
    public void Stop(string key)
    {
        if (IndexOf(key) is not (var index and >= 0)) return;
        _timers[index].Run.Stop();
        _timers.RemoveAt(index);
    }

    private static IEnumerator<Wait> Count(Timer timer)
    {
        yield return Wait.EndOfFrame;
        bool wasPaused = false;
        while (true)
        {
            yield return Wait.EndOfFrame;
            bool mayEnd = !wasPaused;
            wasPaused = timer.IsPause;
            if (wasPaused) continue;
            if (mayEnd && timer.Delay != Timer.Endless && timer.ActualDelay > timer.Delay) break;
            timer.ActualDelay += App.Current.Clock.Delta;
            timer.OnProgress(timer.ActualDelay, timer.Delay);
        }
        timer.OnEnd();
    }

    private int IndexOf(string key)
    {
        for (int i = 0; i < _timers.Count; i++)
            if (_timers[i].Timer.Key == key) return i;
        return -1;
    }
}
