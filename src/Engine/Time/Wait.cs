namespace Twinsight.Engine;

/// <summary>The condition for the next step of a routine.</summary>
public readonly struct Wait
{
    private enum Kind { Frames, Game, Real, Until, EndOfFrame, FullFrame }

    private readonly Kind _kind;
    private readonly double _amount;
    private readonly Func<bool>? _until;

    private Wait(Kind kind, double amount = 0, Func<bool>? until = null) => (_kind, _amount, _until) = (kind, amount, until);

    public static Wait NextFrame => default;

    /// <summary>Waits until everything else in this frame is done, just before it is drawn.</summary>
    public static Wait EndOfFrame => new(Kind.EndOfFrame);

    /// <summary>Waits for the next frame only if this one has no time left. Use it between the steps of a long task.</summary>
    public static Wait IfFrameIsFull => new(Kind.FullFrame);

    public static Wait Frames(int count) => new(Kind.Frames, count);

    public static Wait Seconds(double game) => new(Kind.Game, game);

    public static Wait RealSeconds(double real) => new(Kind.Real, real);

    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);

    public static Wait For(Routine other) => new(Kind.Until, 0, () => other.IsOver);

    /// <summary>Waits until the tween has reached its end or was stopped.</summary>
    public static Wait For(Tween tween) => new(Kind.Until, 0, () => !tween.IsActive);

    internal bool IsForEndOfFrame => _kind == Kind.EndOfFrame;

    internal bool IsForFullFrame => _kind == Kind.FullFrame;

    /// <summary>Whether a wait that started at the given times is over.</summary>
    internal bool IsOver(Clock clock, long frame, double game, double real) => _kind switch
    {
        Kind.Frames => clock.Frame >= frame + Math.Max(1, (long)_amount),
        Kind.Game => clock.Frame > frame && clock.Now >= game + _amount - 1e-9,
        Kind.Real => clock.Frame > frame && clock.RealNow >= real + _amount - 1e-9,
        Kind.FullFrame => clock.Frame > frame && clock.HasTimeLeftFor(frame),
        Kind.Until => _until!(), // always set for this kind
        _ => false,
    };
}
