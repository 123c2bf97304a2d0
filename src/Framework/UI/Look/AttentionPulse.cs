namespace Twinsight.Framework.UI.Look;

/// <summary>Draws attention to a play button by making it grow and shrink a few times: when it appears, and again after any input.</summary>
/// <remarks>The animation pauses in between, because a menu can stay open all day and each animated frame costs computing time.</remarks>
/// <param name="show">Receives the scale, for buttons that are replaced while they are visible; null to scale the component's node.</param>
public sealed class AttentionPulse(Action<float>? show = null) : Component
{
    private const float EndSeconds = 0.2f;

    private Tween? _tween;
    private float _scale = 1;

    /// <summary>The scale at the largest point, and the duration of growing or shrinking in seconds.</summary>
    public float Size { get; init; } = 1.03f;

    /// <inheritdoc cref="Size"/>
    public float Seconds { get; init; } = 1.2f;

    /// <summary>The number of repetitions before the animation pauses.</summary>
    public int Repetitions { get; init; } = 3;

    protected override void OnEnable() => StartPulsing();

    protected override void OnUpdate()
    {
        if (App.Current.Input.HasInput && _tween is not { IsActive: true }) StartPulsing();
    }

    protected override void OnDisable()
    {
        _tween?.Stop();
        if (_scale != 1) _tween = Tween.Value(_scale, 1, EndSeconds, Show, this);
    }

    private void StartPulsing()
    {
        _tween?.Stop();
        _tween = Tween.Value(1, Size, Seconds, Show, this).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack, 2 * Repetitions);
    }

    private void Show(float scale)
    {
        _scale = scale;
        if (show != null) show(scale);
        else Node.Scale = new Vector2(scale);
    }
}
