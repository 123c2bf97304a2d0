namespace Twinsight.Game;

/// <summary>Delayed calls, run as routines of the game's <see cref="ZentHelper"/>.</summary>
public static class DelayedCalls
{
    extension(ZentHelper)
    {
        /// <summary>The game's instance, on which other code runs its routines; null while no game is running.</summary>
        public static ZentHelper? Instance => ProjectContext.IsProjectContext ? ProjectContext.GetInstance<ZentHelper>() : null;
    }

    /// <summary>Calls an action after a delay in game seconds.</summary>
    public static Routine DelayedStart(this ZentHelper zentHelper, Action callback, float delay) => zentHelper.Run(zentHelper.DelayedCall(callback, delay));

    /// <summary>Starts a routine after a delay in game seconds.</summary>
    public static Routine DelayedStartRoutine(this ZentHelper zentHelper, IEnumerator<Wait> routine, float delay) =>
        zentHelper.Run(zentHelper.DelayedCall(routine, delay));

    public static IEnumerator<Wait> DelayedCall(this ZentHelper _, Action callback, float delay)
    {
        yield return Wait.Seconds(delay);
        callback();
    }

    public static IEnumerator<Wait> DelayedCall(this ZentHelper zentHelper, IEnumerator<Wait> routine, float delay) =>
        zentHelper.DelayedCall(() => zentHelper.Run(routine), delay);
}
