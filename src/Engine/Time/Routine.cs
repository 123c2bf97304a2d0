namespace Twinsight.Engine;

/// <summary>A method that runs in steps, frame by frame; this is the handle to stop it or wait for it.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private long _frame;
    private double _game, _real;

    internal Routine(IEnumerator<Wait> steps, Component? owner) => (_steps, Owner) = (steps, owner);

    public bool IsOver { get; private set; }

    internal Component? Owner { get; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        _steps.Dispose();
    }

    /// <summary>Does the first step, which waits for nothing.</summary>
    internal void Begin() => Step(isDue: true);

    /// <summary>Goes on if what it waits for has happened.</summary>
    internal void Continue(bool endOfFrame)
    {
        if (!IsOver && _wait.IsForEndOfFrame == endOfFrame) Step(isDue: endOfFrame);
    }

    private void Step(bool isDue)
    {
        var clock = App.Current.Clock;
        try
        {
            // A condition that it waits for can fail like its steps.
            if (!isDue && !_wait.IsOver(clock, _frame, _game, _real)) return;
            if (!_steps.MoveNext())
            {
                IsOver = true;
                return;
            }
        }
        catch (Exception e)
        {
            Log.Error($"A routine of '{Owner?.Node.Path ?? "the app"}' failed and ends here.", e);
            IsOver = true;
            return;
        }
        (_wait, _frame, _game, _real) = (_steps.Current, clock.Frame, clock.Now, clock.RealNow);
    }
}
