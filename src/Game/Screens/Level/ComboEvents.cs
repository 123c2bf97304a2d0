namespace Twinsight.Game;

/// <summary>Carries what the combo bar shows to the rules of the level, which keep it.</summary>
public sealed class ComboEvents : IComboEventsDispatcher, IComboEventsReciever
{
    public event Action<int, int>? UpdateCountersEvent;

    public event Action<float>? UpdateTimerEvent;

    public void UpdateCounters(int points, int multiplier) => UpdateCountersEvent?.Invoke(points, multiplier);

    public void UpdateTimer(float timer) => UpdateTimerEvent?.Invoke(timer);
}

/// <summary>The side of the bar.</summary>
public interface IComboEventsDispatcher
{
    void UpdateCounters(int points, int multiplier);

    /// <param name="timer">How full the bar is, 0 to 1.</param>
    void UpdateTimer(float timer);
}

/// <summary>The side of the rules.</summary>
public interface IComboEventsReciever
{
    /// <summary>The points, and what the next find is worth.</summary>
    event Action<int, int>? UpdateCountersEvent;

    /// <summary>How full the bar is, 0 to 1.</summary>
    event Action<float>? UpdateTimerEvent;
}
