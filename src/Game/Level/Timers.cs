namespace Twinsight.Game;

/// <summary>Counts game seconds up to its end, frame by frame.</summary>
/// <param name="delay">In seconds; -1 for a timer that never ends.</param>
/// <param name="onProgress">Hears in every frame how many seconds have passed, and the delay.</param>
public sealed class Timer(string key, int delay, Action<float, int> onProgress, Action onEnd)
{
    public string Key => key;

    public int Delay => delay;

    public float ActualDelay { get; internal set; }

    public bool IsPause { get; internal set; }
}

/// <summary>Runs the game's timers, which are told apart by their keys.</summary>
public sealed class TimerManager(ZentHelper zentHelper)
{
    /// <summary>The key of the timer that was stopped (true) or goes on.</summary>
    public event Action<string, bool>? PauseStateChanged;

    public void AddNewTimer(Timer timer) => throw new NotImplementedException();

    public Timer? Get(string key) => throw new NotImplementedException();

    /// <summary>Gives a timer more time, also one that has ended.</summary>
    public void AddTime(string key, float count) => throw new NotImplementedException();

    /// <summary>Takes time from a timer, at most what it has.</summary>
    public void ChangeTimer(string key, float count) => throw new NotImplementedException();

    public void Pause(string key, bool pauseState) => throw new NotImplementedException();

    /// <summary>Ends a timer and forgets it.</summary>
    public void Stop(string key) => throw new NotImplementedException();
}
