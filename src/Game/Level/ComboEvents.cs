namespace Twinsight.Game;

/// <summary>Carries the score of a combo from the rules of the level, which keep it, to whoever shows it.</summary>
public sealed class ComboEvents : IComboEventsDispatcher, IComboEventsReciever
{
    public event Action<int, int>? UpdateCountersEvent;

    public event Action<float>? UpdateTimerEvent;

    public void UpdateCounters(int points, int multiplier) => UpdateCountersEvent?.Invoke(points, multiplier);

    public void UpdateTimer(float timer) => UpdateTimerEvent?.Invoke(timer);
}

/// <summary>The side of the rules.</summary>
public interface IComboEventsDispatcher
{
    void UpdateCounters(int points, int multiplier);

    void UpdateTimer(float timer);
}

/// <summary>The side of the screen.</summary>
public interface IComboEventsReciever
{
    /// <summary>The points, and what the next find is worth.</summary>
    event Action<int, int>? UpdateCountersEvent;

    /// <summary>How much of the time is left in which that holds, 1 to 0.</summary>
    event Action<float>? UpdateTimerEvent;
}
