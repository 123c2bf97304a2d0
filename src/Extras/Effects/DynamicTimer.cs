namespace Twinsight.Framework.UI.Elements;

/// <summary>A clock's hand that jumps on by a quarter, again and again.</summary>
public sealed class DynamicTimer(Node arrow) : Component
{
    private Tween? _turn;

    public float QuarterDuration { get; init; } = 0.3f;

    /// <summary>How long the hand stands still before it jumps.</summary>
    public float QuarterDelay { get; init; } = 0.7f;

    public Func<float, float> QuarterEase { get; init; } = Easing.OutSine;

    /// <summary>Whether it goes on while the game stands still.</summary>
    public bool IsIndependentUpdate { get; init; } = true;

    protected override void OnEnable()
    {
        _turn?.Stop();
        arrow.Rotation = 0;
        var turn = new Sequence(this);
        for (int i = 1; i <= 4; i++) turn.Append(arrow.RotationTo(-90 * i % 360, QuarterDuration).Ease(QuarterEase).After(QuarterDelay));
        _turn = turn.Loop();
        if (IsIndependentUpdate) _turn.InRealTime();
    }

    protected override void OnDisable() => _turn?.Stop();
}
