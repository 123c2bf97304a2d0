namespace Twinsight.Framework.UI.Elements;

/// <summary>A pill that says how many coins, keys or chips the player has; a new number rolls in.</summary>
public sealed class Counter : Component
{
    private const float Height = 40, Seconds = 0.4f;

    private readonly Text _text;
    private int _value, _shown;
    private Tween? _roll;

    private Counter(Image icon, Text text, int value) => (Icon, _text, _value, _shown) = (icon, text, value, value);

    /// <summary>Where things that are won fly to.</summary>
    public Image Icon { get; }

    /// <summary>Setting it lets the number roll; <see cref="Show"/> doesn't.</summary>
    public int Value
    {
        get => _value;
        set
        {
            if (_value == value) return;
            _value = value;
            _roll?.Stop();
            _roll = Tween.Value(_shown, value, Seconds, Write, this).Ease(Easing.OutCubic);
        }
    }

    public void Show(int value)
    {
        _roll?.Stop();
        _value = value;
        Write(value);
    }

    /// <param name="height">Larger ones, as beside a play button, have everything larger.</param>
    public static Counter Put(Node parent, string icon, int value, float height = Height)
    {
        float scale = height / Height;
        var node = Cards.Card(parent, Plate.Pill).Node;
        node.Name = "Counter";
        node.Add(new LayoutItem { MinHeight = height, PreferredHeight = height });
        node.Add(new Row { Padding = new Padding(6 * scale, 0, 16 * scale, 0), Spacing = 7 * scale, Align = new Vector2(0, 0.5f) });
        node.FitContent();
        var picture = Pictures.Icon(node, icon, 30 * scale);
        return node.Add(new Counter(picture, Labels.Line(node, TypeStyle.H3.At(18 * scale), value), value));
    }

    private void Write(float value)
    {
        int whole = (int)MathF.Round(value);
        if (whole == _shown && _text.Content.Length > 0) return;
        _shown = whole;
        _text.Content = Numbers.Text(whole);
    }
}
