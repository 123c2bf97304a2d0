namespace Twinsight.Framework.Core;

/// <summary>Runs actions later: in the next frame, after a delay, or at the end of the current frame.</summary>
public sealed class RoutineExecuter : Component
{
    private static readonly PerApp<RoutineExecuter> Existing = new();

    private List<IEnumerator<Wait>> _tasks = [];
    private List<IEnumerator<Wait>> _running = [];

    public static RoutineExecuter GetInstance() => Existing.Value ??= PersistentNode.CreateWith<RoutineExecuter>("[EXECUTER]");

    public static void Execute(Action? action) => Execute(action, 0);

    /// <summary>Runs an action after a delay in game seconds.</summary>
    public static void Execute(Action? action, float delay) => GetInstance().ExecuteInUI(action, delay);

    public static void Execute(IEnumerator<Wait> routine) => GetInstance()._tasks.Add(routine);

    /// <summary>Runs an action at the end of the current frame, despite its name.</summary>
    public static void ExecuteOnNextFrame(Action? action)
    {
        GetInstance().Run(AtEndOfFrame());

        IEnumerator<Wait> AtEndOfFrame()
        {
            yield return Wait.EndOfFrame;
            action?.Invoke();
        }
    }

    /// <summary>Returns a routine that waits and then runs an action; a delay up to 0.001 seconds doesn't wait.</summary>
    public static IEnumerator<Wait> ExecuteAsRoutine(Action? action, float delay)
    {
        if (delay > 0.001f) yield return Wait.Seconds(delay);
        action?.Invoke();
    }

    public void ExecuteInUI(Action? action, float delay) => _tasks.Add(ExecuteAsRoutine(action, delay));

    protected override void OnUpdate()
    {
        // Swaps the lists, so that tasks added by a running one wait for the next frame.
        (_tasks, _running) = (_running, _tasks);
        foreach (var routine in _running) Run(routine);
        _running.Clear();
    }
}

/// <summary>The exception for code that can't continue a routine of the <see cref="RoutineManager"/>.</summary>
public sealed class RoutineManagerException : Exception
{
    public RoutineManagerException() { }

    public RoutineManagerException(string message) : base(message) { }

    public RoutineManagerException(string message, Exception innerException) : base(message, innerException) { }
}
