namespace Twinsight.Engine;

/// <summary>Plays tweens and calls, one after another or at the same time, as a single tween.</summary>
/// <remarks>When its owner (a node or component) is destroyed, the sequence stops. Without an owner only the tweens of destroyed nodes stop.</remarks>
public sealed class Sequence(object? owner = null) : Tween(owner, Easing.Linear)
{
    private const double BeforeStart = -1;

    // Sorted by start time, because a later tween of the same value starts with the result of the earlier one.
    private readonly List<(double At, Tween? Tween, Action? Call)> _steps = [];
    private double _length, _last, _head = BeforeStart;
    private int _run;

    public override double Length => _length;

    /// <summary>Adds a tween that starts after everything added before.</summary>
    public Sequence Append(Tween tween) => Insert(_length, tween);

    /// <summary>Adds a tween that starts together with the step added last.</summary>
    public Sequence Join(Tween tween) => Insert(_last, tween);

    /// <summary>Adds a tween that starts a number of seconds after the sequence.</summary>
    public Sequence Insert(double at, Tween tween)
    {
        if (double.IsInfinity(tween.Total)) throw new ArgumentException($"An endless tween can't be part of a sequence: {tween}.", nameof(tween));
        if (tween.Parent != null) throw new ArgumentException($"This tween is already part of a sequence: {tween}.", nameof(tween));
        tween.Parent = this;
        Add(at, tween, null);
        _length = Math.Max(_length, at + tween.Total);
        return this;
    }

    /// <summary>Adds a pause before the next appended step.</summary>
    public Sequence Interval(double seconds)
    {
        _last = _length;
        _length += Math.Max(0, seconds);
        return this;
    }

    /// <summary>Adds a call after everything added before.</summary>
    public Sequence Call(Action action) => Call(_length, action);

    /// <summary>Adds a call a number of seconds after the start of the sequence.</summary>
    public Sequence Call(double at, Action action)
    {
        Add(at, null, action);
        _length = Math.Max(_length, at);
        return this;
    }

    internal override bool StopIfMatching(object about)
    {
        if (base.StopIfMatching(about)) return true;
        foreach (var step in _steps) step.Tween?.StopIfMatching(about);
        return false;
    }

    private protected override void Begin() { }

    private protected override void Play(int run, float part)
    {
        if (run < _run) PlayFromStart();
        while (_run < run)
        {
            MoveHead(IsBackwards(_run) ? 0 : _length);
            _run++;
            if (AddsUp) RestartSteps();
            else if (!IsBackwards(_run) && !IsBackwards(_run - 1)) PlayFromStart(_run);
        }
        MoveHead(Math.Clamp(Eased(IsBackwards(run) ? 1 - part : part), 0, 1) * _length);
    }

    private protected override void PlayFromStart() => PlayFromStart(0);

    private void PlayFromStart(int run)
    {
        for (int i = _steps.Count - 1; i >= 0; i--) _steps[i].Tween?.Rewind();
        (_head, _run) = (BeforeStart, run);
    }

    private void RestartSteps()
    {
        foreach (var step in _steps) step.Tween?.RestartFromCurrentValue();
        _head = BeforeStart;
    }

    /// <summary>Plays all steps between the last position and the new one in order, unless a call stops the sequence.</summary>
    private void MoveHead(double to)
    {
        double from = _head;
        _head = to;
        if (to >= from)
        {
            for (int i = 0; i < _steps.Count && _steps[i].At <= to + Tolerance && IsActive; i++)
            {
                var (at, tween, call) = _steps[i];
                if (tween is { IsAtEnd: false }) tween.Seek(to - at);
                else if (call != null && at > from + Tolerance) call();
            }
            return;
        }
        for (int i = _steps.Count - 1; i >= 0 && IsActive; i--)
        {
            var (at, tween, call) = _steps[i];
            if (at >= from - Tolerance) continue;
            if (tween != null && at + tween.Total > to) tween.Seek(to - at);
            else if (call != null && at >= to - Tolerance) call();
        }
    }

    private void Add(double at, Tween? tween, Action? call)
    {
        if (HasBegun) throw new InvalidOperationException("This sequence is already playing, so nothing can be added to it.");
        int index = _steps.Count;
        while (index > 0 && _steps[index - 1].At > at) index--;
        _steps.Insert(index, (at, tween, call));
        _last = at;
    }
}
