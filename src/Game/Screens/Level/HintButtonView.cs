namespace Twinsight.Game;

/// <summary>The large lamp under the pictures. Its badge says what a hint costs: one of the player's own, coins, or a video.</summary>
public sealed class HintButtonView : Component
{
    // The badge's measures for the height of 28; it is a little larger on a large button.
    private const float UsualHeight = 28, TextSize = 16;
    private const double FadeSeconds = 0.5;

    private readonly Group _group;
    private readonly Node _badge;
    private readonly float _scale;
    private (HintButtonState State, int Number)? _shown;

    private HintButtonView(SimpleButton button, Group group, Node badge, float scale) => (Button, _group, _badge, _scale) = (button, group, badge, scale);

    public SimpleButton Button { get; }

    public HintButtonState State => _shown?.State ?? HintButtonState.Count;

    /// <param name="size">That of a level's screen unless given.</param>
    public static HintButtonView Put(Node parent, float? size = null)
    {
        float width = size ?? LevelFit.Lamp, height = MathF.Round(8 + width * 0.26f);
        var (button, body) = Buttons.Begin(parent, "Hint", ButtonColors.Teal, new Vector2(width), 5);
        body.Icon(body.Node, "hint", MathF.Round(width * 0.56f));
        var badge = new Node("Cost", body.Node) { Anchor = Vector2.One, Pivot = new Vector2(0, 1), Active = false };
        badge.Add(new Plate()).In(Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.ShadowMiddle)]);
        badge.Add(new LayoutItem { MinWidth = height, MinHeight = height });
        badge.Add(new Row { Align = new Vector2(0.5f), Spacing = 3 });
        badge.FitContent();
        return button.Node.Add(new HintButtonView(button, button.Node.Add(new Group()), badge, height / UsualHeight));
    }

    /// <summary>Lets the button come or go.</summary>
    public void SetActive(bool isActive, bool isDisableAnimation)
    {
        // It is not pressed while it fades, but does not look disabled either.
        _group.CatchesInput = isActive;
        App.Current.Tweens.Stop(_group);
        if (isDisableAnimation) _group.Alpha = isActive ? 1 : 0;
        else _group.AlphaTo(isActive ? 1 : 0, FadeSeconds);
    }

    /// <param name="number">How many hints the player owns, or what one costs; none of the first shows no badge.</param>
    public void SetState(HintButtonState state, int number)
    {
        if (_shown == (state, number)) return;
        _shown = (state, number);
        while (_badge.Children.Count > 0) _badge.Children[^1].DestroyNow();
        _badge.Active = state != HintButtonState.Count || number > 0;
        switch (state)
        {
            case HintButtonState.Count:
                Shape(Plate.Pill, new Padding(6 * _scale, 0), 0.27f, 0.045f);
                Labels.Line(_badge, TypeStyle.H3.At(TextSize * _scale).In(Tone.TealLip), number);
                break;
            case HintButtonState.Coins:
                Shape(Plate.Pill, new Padding(3 * _scale, 0, 9 * _scale, 0), 0.32f, 0.08f);
                Pictures.Icon(_badge, "coin", 22 * _scale);
                Labels.Line(_badge, TypeStyle.H3.At(TextSize * _scale).In(Tone.HoneyInk), number);
                break;
            case HintButtonState.Ads:
                Shape(10 * _scale, new Padding(5 * _scale, 0), 0.31f, 0.07f);
                Pictures.Icon(_badge, "paw", 24 * _scale, Tone.Violet);
                break;
        }
    }

    /// <param name="inside">How far the badge reaches over the lamp's right edge, in parts of the lamp's width.</param>
    /// <param name="above">How far it stands above the lamp's upper edge.</param>
    private void Shape(float radius, Padding padding, float inside, float above)
    {
        _badge.Offset = new Vector2(-inside, above) * Node.Width;
        if (_badge.Get<Plate>() is { } plate) plate.Radius = radius;
        if (_badge.Get<Row>() is { } row) row.Padding = padding;
    }
}

/// <summary>What the next hint is paid with.</summary>
public enum HintButtonState
{
    /// <summary>One that the player owns.</summary>
    Count,
    /// <summary>A video.</summary>
    Ads,
    Coins,
}
