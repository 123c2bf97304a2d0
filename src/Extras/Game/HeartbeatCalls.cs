namespace Twinsight.Game;

/// <summary>Delayed calls, run as routines of the game's <see cref="ZentHelper"/>.</summary>
public static class HeartbeatCalls
{
    extension(ZentHelper)
    {
        /// <summary>The game's instance, on which other code runs its routines; null while no game is running.</summary>
        public static ZentHelper? Instance => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<ZentHelper>() : null;
    }

    /// <summary>Calls an action after a delay in game seconds.</summary>
    public static Routine DelayedStart(this ZentHelper helper, Action callback, float delay) => helper.Run(helper.DelayedCall(callback, delay));

    /// <summary>Starts a routine after a delay in game seconds.</summary>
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
