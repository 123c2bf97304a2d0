namespace Twinsight.Engine;

/// <summary>Changes something over time. A tween never starts in the code that creates it, so it can still be configured there.</summary>
/// <remarks>
/// <c>node.OffsetTo(place, 0.3).Ease(Easing.OutBack).After(0.1).OnEnd(Open);</c> The tween stops when the node or component that it changes is
/// destroyed. Use <see cref="Sequence"/> to combine several.
/// </remarks>
public abstract class Tween
{
    /// <summary>The number of runs for a tween that repeats until it is stopped.</summary>
    public const int Endless = -1;

    // In seconds. The first frame of a new screen takes long; without this limit, its opening animation would be half over when it is first seen.
    private const double LongestFirstFrame = 1.0 / 30;

    // The tolerance for comparing times, because sums of frame times have rounding errors.
    private protected const double Tolerance = 1e-9;

    private readonly object? _owner;
    private object? _id;
    private Func<float, float> _ease;
    private LoopKind _loop;
    private int _runs = 1;
    private double _delay, _time;
    private readonly long _madeIn;
    private bool _inRealTime, _begun, _atEnd, _stopped;
    private Action? _onStart, _onEnd;

    private protected Tween(object? owner, Func<float, float> ease)
    {
        (_owner, _ease) = (owner, ease);
        _madeIn = App.Current.Clock.Frame;
        App.Current.Tweens.Add(this);
    }

    /// <summary>Whether the tween still has to run: it wasn't stopped and hasn't reached its end.</summary>
    public bool IsActive => !_stopped && (Parent?.IsActive ?? !_atEnd);

    /// <summary>Whether the tween is active and not paused. A tween that waits for its delay counts as playing.</summary>
    public bool IsPlaying => IsActive && !(Parent?.IsPaused ?? IsPaused);

    public bool IsPaused { get; private set; }

    /// <summary>The length of one run in seconds, without the delay.</summary>
    public abstract double Length { get; }

    /// <summary>The sequence that contains this tween.</summary>
    internal Sequence? Parent { get; set; }

    internal double Total => _runs == Endless ? double.PositiveInfinity : _delay + Length * _runs;

    internal bool HasBegun => _begun;

    internal bool IsAtEnd => _atEnd;

    /// <summary>Calls a function with values that change from one number to another. The tween stops when the owner is destroyed.</summary>
    public static ValueTween<float> Value(float from, float to, double seconds, Action<float> set, object? owner = null) =>
        new(owner, () => from, set, to, seconds, float.Lerp);

    /// <summary>Calls a function once after some seconds.</summary>
    public static Tween Call(double after, Action action, object? owner = null) =>
        new Sequence(owner).Interval(after).OnEnd(action);

    /// <summary>Sets the easing function. The default is OutQuad; for a sequence it is linear.</summary>
    public Tween Ease(Func<float, float> ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Sets the delay before the first run.</summary>
    public Tween After(double seconds)
    {
        _delay = Math.Max(0, seconds);
        return this;
    }

    /// <summary>Repeats the tween a number of times, or until it is stopped.</summary>
    public Tween Loop(LoopKind kind = LoopKind.Restart, int runs = Endless)
    {
        if (runs != Endless && runs < 1) throw new ArgumentOutOfRangeException(nameof(runs), runs, "A tween must run at least once.");
        (_loop, _runs) = (kind, runs);
        return this;
    }

    /// <summary>Lets the tween run in real time, even while the game is paused or in slow motion.</summary>
    public Tween InRealTime()
    {
        _inRealTime = true;
        return this;
    }

    /// <summary>Gives the tween an identifier of any type, for <see cref="Tweens.Stop"/>.</summary>
    public Tween Named(object id)
    {
        _id = id;
        return this;
    }

    /// <summary>Adds a function that is called after the delay, before anything changes.</summary>
    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    /// <summary>Adds a function that is called when the tween reaches its end, but not when it is stopped before.</summary>
    public Tween OnEnd(Action action)
    {
        _onEnd += action;
        return this;
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    /// <summary>Stops the tween at its current value, without calling the functions added by <see cref="OnEnd"/>.</summary>
    public void Stop() => _stopped = true;

    /// <summary>Jumps to the end and calls the functions added by <see cref="OnEnd"/>. An endless tween just stops.</summary>
    public void Complete()
    {
        if (!IsActive) return;
        if (_runs == Endless) Stop();
        else Seek(Total);
    }

    public override string ToString() => $"{GetType().Name} of '{_owner ?? _id ?? "nobody"}'";

    internal void Advance(double game, double real)
    {
        if (IsPaused) return;
        if (_madeIn != App.Current.Clock.Frame)
        {
            double passed = _inRealTime ? real : game;
            _time += _time == 0 ? Math.Min(passed, LongestFirstFrame) : passed;
        }
        Seek(_time);
    }

    /// <summary>Jumps to a time, counted from the start of the delay. May go backwards.</summary>
    internal void Seek(double time)
    {
        if (_stopped) return;
        if (_owner is Node { IsDestroyed: true } or Component { IsDestroyed: true })
        {
            Stop();
            return;
        }
        time -= _delay;
        if (!_begun)
        {
            if (time < -Tolerance) return;
            _begun = true;
            _onStart?.Invoke();
            Begin();
        }
        double length = Length, runs = length > 0 ? Math.Max(0, time) / length : Math.Max(1, _runs);
        bool ends = _runs != Endless && runs >= _runs - Tolerance;
        int run = ends ? _runs - 1 : (int)runs;
        Play(run, ends ? 1 : (float)(runs - run));
        if (_stopped || ends == _atEnd) return;
        _atEnd = ends;
        if (ends) _onEnd?.Invoke();
    }

    /// <summary>Restores the state before the first run, without calling any functions.</summary>
    internal void Rewind()
    {
        _atEnd = false;
        if (_begun && !_stopped) PlayFromStart();
    }

    /// <summary>Makes the next run start from the current value.</summary>
    internal void RestartFromCurrentValue() => _begun = _atEnd = false;

    /// <summary>Whether the tween's owner is this node or one below it.</summary>
    internal bool IsOwnedBy(Node node)
    {
        for (var at = _owner as Node ?? (_owner as Component)?.Node; at != null; at = at.Parent)
            if (at == node) return true;
        return false;
    }

    internal virtual bool StopIfMatching(object about)
    {
        if (!about.Equals(_id) && !about.Equals(_owner) && (_owner as Component)?.Node != about) return false;
        Stop();
        return true;
    }

    /// <summary>Called when the first run starts, to read the start value.</summary>
    private protected abstract void Begin();

    /// <summary>Shows a run at a part of its time, from 0 to 1.</summary>
    private protected abstract void Play(int run, float part);

    private protected abstract void PlayFromStart();

    private protected bool AddsUp => _loop == LoopKind.AddUp;

    private protected bool IsBackwards(int run) => _loop == LoopKind.ThereAndBack && run % 2 == 1;

    /// <summary>Applies the easing function. The start and end values are always exact.</summary>
    private protected float Eased(float part) => part <= 0 ? 0 : part >= 1 ? 1 : _ease(part);
}
