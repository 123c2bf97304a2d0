namespace Twinsight.Engine;

/// <summary>An event that happens once. Actions added later run too, and all run in the order in which they were added.</summary>
/// <remarks>The actions run over several frames if they take long.</remarks>
public sealed class Moment
{
    private readonly Queue<Action> _waiting = new();

    /// <summary>Whether the event has happened. Some actions may not have run yet.</summary>
    public bool HasCome { get; private set; }

    /// <summary>Whether the event has happened and all actions have run.</summary>
    public bool IsTold => HasCome && _waiting.Count == 0;

    /// <summary>Runs an action once the event has happened; at once if it has and all earlier actions have run.</summary>
    public void Then(Action action)
    {
        if (IsTold) action();
        else _waiting.Enqueue(action);
    }

    public void Come()
    {
        if (HasCome) return;
        HasCome = true;
        if (_waiting.Count > 0) App.Current.Routines.Run(Tell());
    }

    private IEnumerator<Wait> Tell()
    {
        // Each action is removed only after it has run, so that an action added meanwhile can't run before it.
        for (; _waiting.TryPeek(out var action); _waiting.Dequeue())
        {
            Listeners.Tell(action, this, static call => call());
            yield return Wait.Room;
        }
    }
}
