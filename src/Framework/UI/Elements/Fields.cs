using System.Globalization;

namespace Twinsight.Framework.UI.Elements;

/// <summary>Puts fields on a screen that a player writes into: <c>Fields.Text(card, "search").Changed += Search;</c></summary>
public static class Fields
{
    internal const float Height = 44, Side = 14;
    private const float Width = 240;

    /// <param name="hint">Says what belongs into it while it is empty.</param>
    public static TextField Text(Node parent, Words hint, string content = "") => Put(parent, hint, content, isNumber: false);

    /// <summary>One that takes nothing but a whole number.</summary>
    public static TextField Number(Node parent, Words hint, int? content = null) =>
        Put(parent, hint, content?.ToString(CultureInfo.InvariantCulture) ?? "", isNumber: true);

    /// <summary>What fields and lists to choose from look like.</summary>
    internal static FieldBox Box(Node parent, string name)
    {
        var plate = Cards.Put(parent, Tone.Surface, Side);
        (plate.Node.Name, plate.Node.Size) = (name, new Vector2(Width, Height));
        plate.Node.Add(new LayoutItem { MinHeight = Height, PreferredHeight = Height, PreferredWidth = Width });
        return plate.Node.Add(new FieldBox(plate));
    }

    internal static Text Line(Node box, Words words, Tone tone, float end = Side)
    {
        var label = Labels.Line(box, TypeStyle.Body.In(tone), words).Fill(Side, 0, end);
        label.Align = new TextAlign(TextAcross.Left, TextDown.Capline);
        return label;
    }

    internal static Tone InkOf(ControlState state) => state == ControlState.Disabled ? Tone.Ink3 : Tone.Ink;

    private static TextField Put(Node parent, Words words, string content, bool isNumber)
    {
        var box = Box(parent, "Field");
        var hint = Line(box.Node, words, Tone.Ink3);
        var line = new Node("Line", box.Node).Stretch(Side, 0, Side).Add(new WritingLine { FontSize = TypeStyle.Body.Size, Weight = TypeStyle.Body.Weight })
            .In(Tone.Ink).Themed(l => (l.CaretColor, l.SelectionColor) = (Tones.Of(Tone.VioletText), Tones.VioletSoft));
        // It knows by itself on which side a line begins.
        line.Node.Add(new LocalizedRectNode());
        var field = box.Node.Add(new TextField(line) { IsNumber = isNumber, Colors = FieldBox.Colors, Content = content });
        field.WritingChanged += isHere => box.IsInUse = isHere;
        field.StateChanged += state => line.In(InkOf(state));
        box.Node.Add(new FieldHint(field, hint.Node));
        return field;
    }
}

/// <summary>The line around a field, which says whether it is in use. Where the keyboard's ring shows that, it keeps still.</summary>
internal sealed class FieldBox(Plate plate) : ThemePainter
{
    public static readonly ControlColors Colors = new() { Pressed = SKColors.White };

    private bool _isLit;

    public bool IsInUse { get; set; }

    protected override void OnUpdate()
    {
        bool isLit = IsInUse && !App.Current.Input.Focus.IsVisible;
        if (isLit == _isLit) return;
        _isLit = isLit;
        Paint();
    }

    protected override void Paint() => plate.Edge = new(2, Tones.Of(_isLit ? Tone.VioletText : Tone.Outline));
}

/// <summary>Shows what belongs into a field as long as nothing is in it.</summary>
internal sealed class FieldHint(TextField field, Node hint) : Component
{
    protected override void OnUpdate() => hint.Active = field.IsEmpty;
}
