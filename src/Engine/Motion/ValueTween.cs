namespace Twinsight.Engine;

/// <summary>Changes a value from its current state to a target.</summary>
public sealed class ValueTween<T> : Tween where T : struct
{
    private readonly Func<T> _get;
    private readonly Action<T> _set;
    private readonly Func<T, T, float, T> _mix;
    private readonly T _to;
    private T _from;
    private bool _fromGiven;

    internal ValueTween(object? owner, Func<T> get, Action<T> set, T to, double seconds, Func<T, T, float, T> mix)
        : base(owner, Easing.OutQuad)
    {
        (_get, _set, _to, _mix) = (get, set, to, mix);
        Length = Math.Max(0, seconds);
    }

    public override double Length { get; }

    /// <summary>Sets the start value. It is applied at once, even if the tween has a delay.</summary>
    public ValueTween<T> From(T value)
    {
        _from = value;
        _fromGiven = true;
        _set(value);
        return this;
    }

    private protected override void Begin()
    {
        if (!_fromGiven) _from = _get();
    }

    private protected override void Play(int run, float part)
    {
        float way = Eased(IsBackwards(run) ? 1 - part : part);
        _set(_mix(_from, _to, AddsUp ? run + way : way));
    }

    private protected override void PlayFromStart() => _set(_from);
}
