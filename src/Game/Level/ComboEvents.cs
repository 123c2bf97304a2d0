namespace Twinsight.Game;

/// <summary>Passes the combo's score from the level's rules to the parts of the screen that show it.</summary>
public sealed class ComboEvents : IComboEventsDispatcher, IComboEventsReciever
{
    public event Action<int, int>? UpdateCountersEvent;

    public event Action<float>? UpdateTimerEvent;

    public void UpdateCounters(int points, int multiplier) => UpdateCountersEvent?.Invoke(points, multiplier);

    public void UpdateTimer(float timer) => UpdateTimerEvent?.Invoke(timer);
}

/// <summary>Lets the level's rules publish the combo's score.</summary>
public interface IComboEventsDispatcher
{
    void UpdateCounters(int points, int multiplier);

    void UpdateTimer(float timer);
}

/// <summary>Lets the screen receive the combo's score.</summary>
public interface IComboEventsReciever
{
    /// <summary>Raised with the points and the multiplier, which is the number of points for the next find.</summary>
    event Action<int, int>? UpdateCountersEvent;

    /// <summary>Raised with the remaining part of the time before the multiplier resets, from 1 to 0.</summary>
    event Action<float>? UpdateTimerEvent;
}
