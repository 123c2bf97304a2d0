using System.Globalization;

namespace Twinsight.Framework.UI.Elements;

/// <summary>Creates text fields: <c>Fields.Text(card, "search").Changed += Search;</c></summary>
public static class Fields
{
    internal const float Height = 44, Side = 14;
    private const float Width = 240;

    /// <param name="hint">The placeholder text that is shown while the field is empty.</param>
    public static TextField Text(Node parent, Words hint, string content = "") => Put(parent, hint, content, isNumber: false);

    /// <summary>Creates a field that only accepts whole numbers.</summary>
    public static TextField Number(Node parent, Words hint, int? content = null) =>
        Put(parent, hint, content?.ToString(CultureInfo.InvariantCulture) ?? "", isNumber: true);

    /// <summary>Creates the background shared by text fields and drop-down lists.</summary>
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
        label.Align = new TextAlign(HorizontalAlign.Left, VerticalAlign.Capline);
        return label;
    }

    internal static Tone InkOf(ControlState state) => state == ControlState.Disabled ? Tone.Ink3 : Tone.Ink;

    private static TextField Put(Node parent, Words words, string content, bool isNumber)
    {
        var box = Box(parent, "Field");
        var hint = Line(box.Node, words, Tone.Ink3);
        var line = new Node("Line", box.Node).Stretch(Side, 0, Side).Add(new EditableText { FontSize = TypeStyle.Body.Size, Weight = TypeStyle.Body.Weight })
            .In(Tone.Ink).Themed(l => (l.CaretColor, l.SelectionColor) = (Tones.Of(Tone.VioletText), Tones.VioletSoft));
        // Don't mirror the text line: it handles right-to-left languages itself.
        line.Node.Add(new LocalizedRectNode());
        var field = box.Node.Add(new TextField(line) { IsNumber = isNumber, Colors = FieldBox.Colors, Content = content });
        field.WritingChanged += isHere => box.IsInUse = isHere;
        field.StateChanged += state => line.In(InkOf(state));
        box.Node.Add(new FieldPlaceholder(field, hint.Node));
        return field;
    }
}

/// <summary>Highlights the outline of a field while it is in use, except when the keyboard's focus ring already shows that.</summary>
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

/// <summary>Shows the placeholder text while the field is empty.</summary>
internal sealed class FieldPlaceholder(TextField field, Node hint) : Component
{
    protected override void OnUpdate() => hint.Active = field.IsEmpty;
}
