namespace Twinsight.Framework.UI.Windows;

/// <summary>The animation with which a window is about to appear or disappear.</summary>
/// <remarks>A window that is told something else meanwhile first ends what it began, so that the calls to it never overtake each other.</remarks>
internal sealed class RunningAnimation
{
    private Action? _end;

    /// <param name="play">Calls its first argument to make the window visible or invisible, and its second at the end.</param>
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

    /// <summary>Ends it now, as if its time were over; false when nothing runs.</summary>
    public bool End()
    {
        if (_end is not { } end) return false;
        _end = null;
        end();
        return true;
    }
}
