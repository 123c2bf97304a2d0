namespace Twinsight.Game;

/// <summary>Calls that wait, run by the game's heartbeat.</summary>
public static class HeartbeatCalls
{
    extension(ZentHelper)
    {
        /// <summary>The game's own, on which other code runs its routines; null as long as there is none.</summary>
        public static ZentHelper? Instance => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<ZentHelper>() : null;
    }

    /// <summary>Calls after some game seconds.</summary>
    public static Routine DelayedStart(this ZentHelper helper, Action callback, float delay) => helper.Run(helper.DelayedCall(callback, delay));

    /// <summary>Starts a routine after some game seconds.</summary>
    public static Routine DelayedStartRoutine(this ZentHelper helper, IEnumerator<Wait> routine, float delay) =>
        helper.Run(helper.DelayedCall(routine, delay));

    public static IEnumerator<Wait> DelayedCall(this ZentHelper _, Action callback, float delay)
    {
        yield return Wait.Seconds(delay);
        callback();
    }

    public static IEnumerator<Wait> DelayedCall(this ZentHelper helper, IEnumerator<Wait> routine, float delay) =>
        helper.DelayedCall(() => helper.Run(routine), delay);
}
