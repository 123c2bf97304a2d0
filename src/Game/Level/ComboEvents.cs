namespace Twinsight.Game;

/// <summary>Carries the score of a combo from the rules of the level, which keep it, to whoever shows it.</summary>
public sealed class ComboEvents : IComboEventsDispatcher, IComboEventsReciever
{
    public event Action<int, int>? UpdateCountersEvent;

    public event Action<MedalState>? UpdateTimerEvent;

    public event Action<IReadOnlyList<int>>? KeepLivesEvent;

    public void UpdateCounters(int points, int multiplier) => UpdateCountersEvent?.Invoke(points, multiplier);

    public void UpdateTimer(MedalState medal) => UpdateTimerEvent?.Invoke(medal);

    public void KeepLives(IReadOnlyList<int> points) => KeepLivesEvent?.Invoke(points);
}

/// <summary>The side of the rules.</summary>
public interface IComboEventsDispatcher
{
    void UpdateCounters(int points, int multiplier);

    void UpdateTimer(MedalState medal);

    /// <summary>The level is won, and what is left of its lives counts. The points that are told next contain that.</summary>
    /// <param name="points">Those of each life.</param>
    void KeepLives(IReadOnlyList<int> points);
}

/// <summary>The side of the screen.</summary>
public interface IComboEventsReciever
{
    /// <summary>The points, and what the next find is worth.</summary>
    event Action<int, int>? UpdateCountersEvent;

    /// <summary>The medal that is in reach.</summary>
    event Action<MedalState>? UpdateTimerEvent;

    /// <summary>The points of each life that is left at the end.</summary>
    event Action<IReadOnlyList<int>>? KeepLivesEvent;
}
