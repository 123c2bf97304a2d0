namespace Twinsight.Engine;

/// <summary>An event that happens once. Actions added later run too, and all run in the order in which they were added.</summary>
/// <remarks>The actions run over several frames if they take long.</remarks>
public sealed class OneTimeEvent
{
    private readonly Queue<Action> _waiting = new();

    /// <summary>Whether the event has happened. Some actions may not have run yet.</summary>
    public bool HasHappened { get; private set; }

    /// <summary>Whether the event has happened and all actions have run.</summary>
    public bool HasNotifiedAll => HasHappened && _waiting.Count == 0;

    /// <summary>Runs an action once the event has happened; at once if it has and all earlier actions have run.</summary>
    public void Then(Action action)
    {
        if (HasNotifiedAll) action();
        else _waiting.Enqueue(action);
    }

    public void Raise()
    {
        if (HasHappened) return;
        HasHappened = true;
        if (_waiting.Count > 0) App.Current.Routines.Run(NotifyAll());
    }

    private IEnumerator<Wait> NotifyAll()
    {
        // Each action is removed only after it has run, so that an action added meanwhile can't run before it.
        for (; _waiting.TryPeek(out var action); _waiting.Dequeue())
        {
            Listeners.Notify(action, this, static call => call());
            yield return Wait.IfFrameIsFull;
        }
    }
}
