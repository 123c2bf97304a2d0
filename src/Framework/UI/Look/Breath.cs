namespace Twinsight.Framework.UI.Look;

/// <summary>Lets a play button that waits for the player grow and shrink a little: a few times when it begins to wait, and again when his hand stirs.</summary>
/// <remarks>In between it rests. A menu may stay open all day, and each of its pictures costs the computer as much as one of a game.</remarks>
/// <param name="show">Told the size, for a button that others take the place of meanwhile; else it is the node that grows.</param>
public sealed class Breath(Action<float>? show = null) : Component
{
    private const float EndSeconds = 0.2f;

    private Tween? _tween;
    private float _scale = 1;

    /// <summary>The size to which it grows or shrinks, and how long that takes each way.</summary>
    public float Size { get; init; } = 1.03f;

    /// <inheritdoc cref="Size"/>
    public float Seconds { get; init; } = 1.2f;

    /// <summary>How often it does so before it rests.</summary>
    public int Times { get; init; } = 3;

    protected override void OnEnable() => Begin();

    protected override void OnUpdate()
    {
        if (App.Current.Input.WasUsed && _tween is not { IsActive: true }) Begin();
    }

    protected override void OnDisable()
    {
        _tween?.Stop();
        if (_scale != 1) _tween = Tween.Value(_scale, 1, EndSeconds, Show, this);
    }

    private void Begin()
    {
        _tween?.Stop();
        _tween = Tween.Value(1, Size, Seconds, Show, this).Ease(Easing.InOutSine).Loop(LoopKind.ThereAndBack, 2 * Times);
    }

    private void Show(float scale)
    {
        _scale = scale;
        if (show != null) show(scale);
        else Node.Scale = new Vector2(scale);
    }
}
