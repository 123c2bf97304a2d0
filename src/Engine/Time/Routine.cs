namespace Twinsight.Engine;

/// <summary>A method that runs in steps over several frames. Use this object to stop it or wait for it.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> _steps;
    private Wait _wait;
    private long _frame;
    private double _game, _real;
    private bool _isStepping;

    internal Routine(IEnumerator<Wait> steps, Component? owner) => (_steps, Owner) = (steps, owner);

    public bool IsOver { get; private set; }

    internal Component? Owner { get; }

    public void Stop()
    {
        if (IsOver) return;
        IsOver = true;
        // A routine that stops itself is disposed at the end of its current step.
        if (!_isStepping) _steps.Dispose();
    }

    /// <summary>Runs the first step at once.</summary>
    internal void Begin() => Step(isDue: true);

    /// <summary>Runs the next step if its wait is over.</summary>
    internal void Continue(bool endOfFrame)
    {
        if (!IsOver && _wait.IsForEndOfFrame == endOfFrame) Step(isDue: endOfFrame);
    }

    private void Step(bool isDue)
    {
        var clock = App.Current.Clock;
        _isStepping = true;
        try
        {
            // Inside the try block, because a wait condition can throw or stop the routine too.
            isDue = isDue || _wait.IsOver(clock, _frame, _game, _real);
            if (isDue && !IsOver)
            {
                do
                {
                    if (!_steps.MoveNext()) IsOver = true;
                }
                while (!IsOver && _steps.Current.IsForFullFrame && clock.HasTimeLeft);
            }
        }
        catch (Exception e)
        {
            Log.Error($"A routine of '{Owner?.Node.Path ?? "the app"}' failed and was stopped.", e);
            IsOver = true;
        }
        _isStepping = false;
        if (IsOver) _steps.Dispose();
        else if (isDue) (_wait, _frame, _game, _real) = (_steps.Current, clock.Frame, clock.Now, clock.RealNow);
    }
}
