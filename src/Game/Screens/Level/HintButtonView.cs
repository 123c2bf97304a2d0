namespace Twinsight.Game;

/// <summary>The large hint button below the pictures. Its badge shows how the next hint is paid: with an owned hint, coins or a video.</summary>
public sealed class HintButtonView : Component
{
    // The badge's sizes are given for a height of 28, and are scaled for larger buttons.
    private const float UsualHeight = 28, TextSize = 16;
    private const double FadeSeconds = 0.5;

    private readonly Group _group;
    private readonly Node _badge;
    private readonly float _scale;
    private (HintButtonState State, int Number)? _shown;

    private HintButtonView(SimpleButton button, Group group, Node badge, float scale) => (Button, _group, _badge, _scale) = (button, group, badge, scale);

    public SimpleButton Button { get; }

    public HintButtonState State => _shown?.State ?? HintButtonState.Count;

    /// <param name="size">The width of the button; null for the size on a level's screen.</param>
    public static HintButtonView Put(Node parent, float? size = null)
    {
        float width = size ?? LevelPictureLayout.HintButtonSize, height = MathF.Round(8 + width * 0.26f);
        var (button, body) = Buttons.CreateEmpty(parent, "Hint", ButtonColors.Teal, new Vector2(width), 5);
        button.Button.IsCostly = true;
        body.Icon(body.Node, "hint", MathF.Round(width * 0.56f));
        var badge = new Node("Cost", body.Node) { Anchor = Vector2.One, Pivot = new Vector2(0, 1), Active = false };
        badge.Add(new Plate()).In(Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.ShadowMiddle)]);
        badge.Add(new LayoutItem { MinWidth = height, MinHeight = height });
        badge.Add(new Row { Align = new Vector2(0.5f), Spacing = 3 });
        badge.FitContent();
        return button.Node.Add(new HintButtonView(button, button.Node.Add(new Group()), badge, height / UsualHeight));
    }

    /// <summary>Fades the button in or out.</summary>
    public void SetActive(bool isActive, bool isDisableAnimation)
    {
        // During the fade the button ignores input, but must not look disabled.
        _group.CatchesInput = isActive;
        App.Current.Tweens.Stop(_group);
        if (isDisableAnimation) _group.Alpha = isActive ? 1 : 0;
        else _group.AlphaTo(isActive ? 1 : 0, FadeSeconds);
    }

    /// <param name="number">The number of hints that the player owns, or the price of one. No badge is shown for 0 owned hints.</param>
    public void SetState(HintButtonState state, int number)
    {
        if (_shown == (state, number)) return;
        _shown = (state, number);
        while (_badge.Children.Count > 0) _badge.Children[^1].DestroyNow();
        _badge.Active = state != HintButtonState.Count || number > 0;
        switch (state)
        {
            case HintButtonState.Count:
                SetBadgeShape(Plate.Pill, new Padding(6 * _scale, 0), 0.27f, 0.045f);
                Labels.Line(_badge, TypeStyle.H3.WithSize(TextSize * _scale).In(Tone.TealLip), number);
                break;
            case HintButtonState.Coins:
                SetBadgeShape(Plate.Pill, new Padding(3 * _scale, 0, 9 * _scale, 0), 0.32f, 0.08f);
                Pictures.Icon(_badge, "coin", 22 * _scale);
                Labels.Line(_badge, TypeStyle.H3.WithSize(TextSize * _scale).In(Tone.HoneyInk), number);
                break;
            case HintButtonState.Ads:
                SetBadgeShape(10 * _scale, new Padding(5 * _scale, 0), 0.31f, 0.07f);
                Pictures.Icon(_badge, "paw", 24 * _scale, Tone.Violet);
                break;
        }
    }

    /// <param name="inside">How far the badge overlaps the button, from its right edge inwards, as a fraction of the button's width.</param>
    /// <param name="above">How far the badge extends above the button's upper edge, as a fraction of the button's width.</param>
    private void SetBadgeShape(float radius, Padding padding, float inside, float above)
    {
        _badge.Offset = new Vector2(-inside, above) * Node.Width;
        if (_badge.Get<Plate>() is { } plate) plate.Radius = radius;
        if (_badge.Get<Row>() is { } row) row.Padding = padding;
    }
}

/// <summary>How the player pays for the next hint.</summary>
public enum HintButtonState
{
    /// <summary>One of the hints that the player owns.</summary>
    Count,
    /// <summary>Watching a video.</summary>
    Ads,
    Coins,
}
