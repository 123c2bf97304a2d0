namespace Twinsight.Framework.UI.Windows;

/// <summary>The running show or hide animation of a window.</summary>
/// <remarks>Call <see cref="End"/> before <see cref="Play"/>, so that the callbacks of the previous animation come first.</remarks>
internal sealed class RunningAnimation
{
    private Action? _end;

    /// <param name="play">Starts the animation. It must call the first argument to show or hide the window, and the second one at its end.</param>
    public void Play(Action<Action, Action> play, Action logic, Action? onComplete)
    {
        bool isDone = false;
        void DoLogic()
        {
            if (isDone) return;
            isDone = true;
            logic();
        }
        Action end = () =>
        {
            DoLogic();
            onComplete?.Invoke();
        };
        _end = end;
        play(DoLogic, () =>
        {
            if (_end == end) End();
        });
    }

    /// <summary>Jumps to the end of the animation. Returns false if none is running.</summary>
    public bool End()
    {
        if (_end is not { } end) return false;
        _end = null;
        end();
        return true;
    }
}
