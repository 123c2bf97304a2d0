namespace Twinsight.Game;

/// <summary>The large lamp under the pictures. Its badge says what a hint costs: one of the player's own, coins, or a video.</summary>
public sealed class HintButton : Component
{
    // The badge's measures for the height of 28; it is a little larger on a large button.
    private const float UsualHeight = 28, TextSize = 16;

    private readonly Node _badge;
    private readonly float _scale;

    private HintButton(SimpleButton button, Node badge, float scale) => (Button, _badge, _scale) = (button, badge, scale);

    public SimpleButton Button { get; }

    /// <param name="size">92, or 54 on phones.</param>
    public static HintButton Put(Node parent, float? size = null)
    {
        float width = size ?? Measures.Of(92, phone: 54), height = MathF.Round(8 + width * 0.26f);
        var (button, body) = Buttons.Begin(parent, "Hint", ButtonColors.Teal, new Vector2(width), 5);
        body.Icon(body.Node, "hint", MathF.Round(width * 0.56f));
        var badge = new Node("Cost", body.Node) { Anchor = Vector2.One, Pivot = new Vector2(0, 1), Active = false };
        badge.Add(new Plate()).In(Tone.White).Themed(p => p.Shadows = [new(0, 3, 8, Tones.ShadowMiddle)]);
        badge.Add(new LayoutItem { MinWidth = height, MinHeight = height });
        badge.Add(new Row { Align = new Vector2(0.5f), Spacing = 3 });
        badge.FitContent();
        return button.Node.Add(new HintButton(button, badge, height / UsualHeight));
    }

    /// <summary>The player owns some; zero shows no badge.</summary>
    public void ShowOwned(int count)
    {
        Begin(Plate.Pill, new Padding(6 * _scale, 0), 0.27f, 0.045f);
        Labels.Line(_badge, TypeStyle.H3.At(TextSize * _scale).In(Tone.TealLip), count);
        _badge.Active = count > 0;
    }

    public void ShowPrice(int coins)
    {
        Begin(Plate.Pill, new Padding(3 * _scale, 0, 9 * _scale, 0), 0.32f, 0.08f);
        Pictures.Icon(_badge, "coin", 22 * _scale);
        Labels.Line(_badge, TypeStyle.H3.At(TextSize * _scale).In(Tone.HoneyInk), coins);
    }

    public void ShowVideo()
    {
        Begin(10 * _scale, new Padding(5 * _scale, 0), 0.31f, 0.07f);
        Pictures.Icon(_badge, "video", 24 * _scale, Tone.Violet);
    }

    /// <param name="inside">How far it reaches over the lamp's right edge, in parts of the lamp's width.</param>
    /// <param name="above">How far it stands above the lamp's upper edge.</param>
    private void Begin(float radius, Padding padding, float inside, float above)
    {
        while (_badge.Children.Count > 0) _badge.Children[^1].DestroyNow();
        _badge.Active = true;
        _badge.Offset = new Vector2(-inside, above) * Node.Width;
        if (_badge.Get<Plate>() is { } plate) plate.Radius = radius;
        if (_badge.Get<Row>() is { } row) row.Padding = padding;
    }
}
