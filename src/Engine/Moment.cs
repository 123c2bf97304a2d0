namespace Twinsight.Engine;

/// <summary>Something that comes once and holds from then on: whoever asks too late is told as well, and all in the order in which they asked.</summary>
/// <remarks>Much may begin with it, so it is told over as many frames as that needs.</remarks>
public sealed class Moment
{
    private readonly Queue<Action> _waiting = new();

    /// <summary>Whether it has come. Some may still have to hear of it.</summary>
    public bool HasCome { get; private set; }

    /// <summary>Whether it has come, and all who asked have heard of it.</summary>
    public bool IsTold => HasCome && _waiting.Count == 0;

    /// <summary>Does something when the moment comes, at once if everybody before has heard of it.</summary>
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
        // Each stays in the queue until it has been told, so that nobody who asks meanwhile is told first.
        for (; _waiting.TryPeek(out var action); _waiting.Dequeue())
        {
            Listeners.Tell(action, this, static call => call());
            yield return Wait.Room;
        }
    }
}
