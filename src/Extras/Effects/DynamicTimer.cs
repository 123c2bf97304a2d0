namespace Twinsight.Framework.UI.Elements;

/// <summary>Turns a clock hand by a quarter at a time, in a loop.</summary>
public sealed class DynamicTimer(Node arrow) : Component
{
    private Tween? _turn;

    public float QuarterDuration { get; init; } = 0.3f;

    /// <summary>The pause before each quarter turn, in seconds.</summary>
    public float QuarterDelay { get; init; } = 0.7f;

    public Func<float, float> QuarterEase { get; init; } = Easing.OutSine;

    /// <summary>Whether the hand keeps turning while the game's time is paused.</summary>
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
