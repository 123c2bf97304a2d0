namespace Twinsight.Framework.UI.Elements;

/// <summary>A pill with the number of coins, keys or chips that the player has. The number is animated when it changes.</summary>
public sealed class Counter : Component
{
    private const float Height = 40;

    private readonly RollingNumber _number;

    private Counter(Image icon, RollingNumber number) => (Icon, _number) = (icon, number);

    /// <summary>The icon; collected items fly to it.</summary>
    public Image Icon { get; }

    /// <summary>The number. Setting it plays an animation; <see cref="Show"/> doesn't.</summary>
    public int Value
    {
        get => _number.Value;
        set => _number.Value = value;
    }

    public void Show(int value) => _number.Show(value);

    /// <param name="height">The height; icon, text and padding are scaled with it.</param>
    public static Counter Put(Node parent, string icon, int value, float height = Height)
    {
        float scale = height / Height;
        var node = Cards.Card(parent, Plate.Pill).Node;
        node.Name = "Counter";
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height });
        node.Add(new Row { Padding = new Padding(6 * scale, 0, 16 * scale, 0), Spacing = 7 * scale, Align = new Vector2(0, 0.5f) });
        node.FitContent();
        var picture = Pictures.Icon(node, icon, 30 * scale);
        var text = Labels.Line(node, TypeStyle.H3.WithSize(18 * scale), value);
        var number = text.Node.Add(new RollingNumber(text));
        number.Show(value);
        return node.Add(new Counter(picture, number));
    }
}
