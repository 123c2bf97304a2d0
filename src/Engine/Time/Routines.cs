namespace Twinsight.Engine;

/// <summary>Runs all routines in the order in which they were started.</summary>
public sealed class Routines
{
    private readonly List<Routine> _running = [];

    /// <summary>Starts a routine and runs its first step at once. The routine stops when its owner's node is destroyed or deactivated.</summary>
    public Routine Run(IEnumerator<Wait> steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        if (owner is { IsDestroyed: true } or { Node.ActiveInTree: false })
        {
            Log.Warn($"'{owner.Node.Path}' is not active, so its routine does not run.");
            routine.Stop();
            return routine;
        }
        _running.Add(routine);
        routine.Begin();
        return routine;
    }

    public void StopAll(Component owner)
    {
        for (int i = 0; i < _running.Count; i++)
            if (_running[i].Owner == owner) _running[i].Stop();
    }

    internal void Step() => ContinueAll(endOfFrame: false);

    internal void EndFrame()
    {
        ContinueAll(endOfFrame: true);
        _running.RemoveAll(static r => r.IsOver);
    }

    private void ContinueAll(bool endOfFrame)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++) _running[i].Continue(endOfFrame);
    }
}
