namespace Twinsight.Engine;

/// <summary>A change that runs by itself over some time. It begins with the next frame, so what it is told in the same breath holds.</summary>
/// <remarks>
/// <c>node.OffsetTo(place, 0.3).Ease(Easing.OutBack).After(0.1).OnEnd(Open);</c>
/// When the node or component that it changes is destroyed, it stops silently. <see cref="Sequence"/> joins several.
/// </remarks>
public abstract class Tween
{
    /// <summary>The number of runs of a tween that only ends when it is stopped.</summary>
    public const int Endless = -1;

    // Building a screen makes for a long frame; without this limit its entrance would be half over before it is seen.
    private const double LongestFirstFrame = 1.0 / 30;

    // So much too early still counts as in time: sums of frames are never quite round.
    private protected const double Hair = 1e-9;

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

    /// <summary>Whether it is still to do something: it was not stopped and has not reached its end.</summary>
    public bool IsActive => !_stopped && (Parent?.IsActive ?? !_atEnd);

    /// <summary>Whether it is active and not paused; a tween that waits for its delay counts as playing.</summary>
    public bool IsPlaying => IsActive && !(Parent?.IsPaused ?? IsPaused);

    public bool IsPaused { get; private set; }

    /// <summary>Seconds of one run, without the delay.</summary>
    public abstract double Length { get; }

    /// <summary>The sequence that plays this tween.</summary>
    internal Sequence? Parent { get; set; }

    internal double Total => _runs == Endless ? double.PositiveInfinity : _delay + Length * _runs;

    internal bool HasBegun => _begun;

    internal bool IsAtEnd => _atEnd;

    /// <summary>Calls back with numbers on the way from one to the other; give an owner whose end also ends the tween.</summary>
    public static ValueTween<float> Value(float from, float to, double seconds, Action<float> set, object? owner = null) =>
        new(owner, () => from, set, to, seconds, float.Lerp);

    /// <summary>Calls once, after so many seconds.</summary>
    public static Tween Call(double after, Action action, object? owner = null) =>
        new Sequence(owner).Interval(after).OnEnd(action);

    /// <summary>The curve that it follows; out-quad when none is named, and none for a sequence.</summary>
    public Tween Ease(Func<float, float> ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Waits before the first run.</summary>
    public Tween After(double seconds)
    {
        _delay = Math.Max(0, seconds);
        return this;
    }

    /// <summary>Runs several times, or until it is stopped.</summary>
    public Tween Loop(LoopKind kind = LoopKind.Restart, int runs = Endless)
    {
        if (runs != Endless && runs < 1) throw new ArgumentOutOfRangeException(nameof(runs), runs, "A tween runs at least once.");
        (_loop, _runs) = (kind, runs);
        return this;
    }

    /// <summary>Goes on at its own pace while the game stands still or runs slowly.</summary>
    public Tween InRealTime()
    {
        _inRealTime = true;
        return this;
    }

    /// <summary>Gives it a name of any kind, by which <see cref="Tweens.Stop"/> finds it.</summary>
    public Tween Named(object id)
    {
        _id = id;
        return this;
    }

    /// <summary>Called when the delay is over, before anything changes.</summary>
    public Tween OnStart(Action action)
    {
        _onStart += action;
        return this;
    }

    /// <summary>Called when it has reached its end, not when it was stopped before.</summary>
    public Tween OnEnd(Action action)
    {
        _onEnd += action;
        return this;
    }

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    /// <summary>Ends it where it is, without a word.</summary>
    public void Stop() => _stopped = true;

    /// <summary>Jumps to the end and says so. An endless tween has no end; it stops where it is.</summary>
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

    /// <summary>Goes to a moment counted from the beginning of the delay, forwards or backwards.</summary>
    internal void Seek(double time)
    {
        if (_stopped) return;
        if (_owner is Node { IsDead: true } or Component { IsDead: true })
        {
            Stop();
            return;
        }
        time -= _delay;
        if (!_begun)
        {
            if (time < -Hair) return;
            _begun = true;
            _onStart?.Invoke();
            Begin();
        }
        double length = Length, runs = length > 0 ? Math.Max(0, time) / length : Math.Max(1, _runs);
        bool ends = _runs != Endless && runs >= _runs - Hair;
        int run = ends ? _runs - 1 : (int)runs;
        Play(run, ends ? 1 : (float)(runs - run));
        if (_stopped || ends == _atEnd) return;
        _atEnd = ends;
        if (ends) _onEnd?.Invoke();
    }

    /// <summary>Back to the state before the first run, without a word.</summary>
    internal void Rewind()
    {
        _atEnd = false;
        if (_begun && !_stopped) PlayFromStart();
    }

    /// <summary>Takes the state of now as the start of the next run.</summary>
    internal void Forget() => _begun = _atEnd = false;

    /// <summary>Whether it belongs to a node, or to one below it.</summary>
    internal bool IsBelow(Node node)
    {
        for (var at = _owner as Node ?? (_owner as Component)?.Node; at != null; at = at.Parent)
            if (at == node) return true;
        return false;
    }

    internal virtual bool StopIfAbout(object about)
    {
        if (!about.Equals(_id) && !about.Equals(_owner) && (_owner as Component)?.Node != about) return false;
        Stop();
        return true;
    }

    /// <summary>The first run begins: time to read the start value.</summary>
    private protected abstract void Begin();

    /// <summary>Shows a run at a part of its time.</summary>
    private protected abstract void Play(int run, float part);

    private protected abstract void PlayFromStart();

    private protected bool AddsUp => _loop == LoopKind.AddUp;

    private protected bool IsBackwards(int run) => _loop == LoopKind.ThereAndBack && run % 2 == 1;

    /// <summary>The part of the way for a part of the time. Start and end are exact whatever the curve.</summary>
    private protected float Eased(float part) => part <= 0 ? 0 : part >= 1 ? 1 : _ease(part);
}
