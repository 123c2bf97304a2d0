namespace Twinsight.Game;

/// <summary>Shows on the bar of a won picture how many of a few steps are done, with a prize at the end.</summary>
public sealed class WinSteps : Component
{
    private const float Seconds = 0.8f;

    private readonly StepBar _bar;
    private Tween? _filling;

    private WinSteps(StepBar bar, Node prize) => (_bar, Prize) = (bar, prize);

    /// <summary>The node for the prize. Its children are placed around its middle.</summary>
    public Node Prize { get; }

    public bool IsMoving => _filling is { IsActive: true };

    /// <param name="bar">The bar of the page.</param>
    public static WinSteps Put(Node bar)
    {
        float scale = WinPage.Scale;
        var node = new Node("Won steps", bar).Stretch();
        var steps = StepBar.Put(node, ButtonColors.Honey, 20 * scale, 7 * scale);
        steps.Node.Stretch(26 * scale, 20 * scale, 84 * scale, 20 * scale);
        var prize = new Node("Prize", node) { AnchorMin = new Vector2(1, 0.5f), AnchorMax = new Vector2(1, 0.5f), Offset = new Vector2(-36, 5) * scale };
        return node.Add(new WinSteps(steps, prize));
    }

    /// <summary>Fills the bar from one number of steps to another.</summary>
    /// <param name="follow">Called during the animation with the number of filled steps.</param>
    public void Show(int count, float from, float to, Action<float>? follow = null, Action? onEnd = null)
    {
        _bar.Steps = count;
        Fill(from);
        var (duration, delay) = WidgetsAnimationSequenceResolver.GetAnimationConfig(WidgetsAnimationSequenceResolver.WidgetType.ComboProgress);
        _filling = WidgetsAnimationSequenceResolver.PauseUntilArrival(
            Tween.Value(from, to, Seconds, Fill, this).Ease(Easing.OutCubic).After(duration + delay).OnEnd(() => onEnd?.Invoke()));

        void Fill(float value)
        {
            _bar.Value = value;
            follow?.Invoke(value);
        }
    }
}
