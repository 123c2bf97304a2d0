using System.Globalization;

namespace Twinsight.Engine;

/// <summary>A single-line text field with a caret, a selection and clipboard support.</summary>
/// <param name="line">Shows the text; on the same node or below it.</param>
public sealed class TextField(EditableText line) : Control, IKeyListener, IClickListener, IDragListener
{
    // In seconds: the period in which the caret blinks once, and the longest time between the clicks of a double click.
    private const float Blink = 1.06f, DoubleClick = 0.4f;

    private float _blinking, _sincePress = DoubleClick;
    private int _presses;

    /// <summary>Raised with the new text when the player has changed it.</summary>
    public event Action<string>? Changed;

    /// <summary>Raised when the player presses Enter.</summary>
    public event Action? Entered;

    /// <summary>Raised when the field gets (true) or loses (false) the keyboard focus.</summary>
    public event Action<bool>? WritingChanged;

    /// <summary>Whether only whole numbers can be entered.</summary>
    public bool IsNumber { get; init; }

    public string Content
    {
        get => line.Content;
        set => line.Content = IsNumber && !IsNumeric(value) ? throw new ArgumentException($"The field '{Node.Path}' accepts only numbers, not '{value}'.") : value;
    }

    /// <summary>The number in the field; null when there is none.</summary>
    public int? Number => int.TryParse(Content, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out int number) ? number : null;

    /// <summary>Whether the field shows nothing, not even a preview of an input method.</summary>
    public bool IsEmpty => line.Content.Length + line.Composed.Length == 0;

    /// <summary>The selected text.</summary>
    public string Selection => Content[First..Last];

    public Box? TextInputArea => Node.GetScreenArea();

    /// <summary>Does the same as Enter.</summary>
    public override void Press()
    {
        if (IsInteractable) Entered?.Invoke();
    }

    public void SelectAll() => Select(0, Content.Length);

    public bool OnKey(Key key, bool shift)
    {
        // During a preview, the input method handles the keys itself.
        if (line.Composed.Length > 0) return true;
        _presses = 0;
        int caret = line.Caret;
        switch (key)
        {
            case Key.Left or Key.Right when First != Last && !shift: GoTo(key == Key.Left == line.ReadsFromRight ? Last : First, shift); break;
            case Key.Left or Key.Right: GoTo(IsForward(Key.Right) ? After(caret) : Before(caret), shift); break;
            case Key.WordLeft or Key.WordRight:
                GoTo(IsForward(Key.WordRight) ? CaretPositions.WordEnd(Content, caret) : CaretPositions.WordStart(Content, caret), shift);
                break;
            case Key.Home: GoTo(0, shift); break;
            case Key.End: GoTo(Content.Length, shift); break;
            case Key.Backspace: Delete(Before(caret), caret); break;
            case Key.Delete: Delete(caret, After(caret)); break;
            case Key.SelectAll: SelectAll(); break;
            case Key.Copy or Key.Cut:
                if (First == Last) break;
                App.Current.Device.Clipboard = Selection;
                if (key == Key.Cut) Delete(First, Last);
                break;
            case Key.Paste: OnText(App.Current.Device.Clipboard); break;
            // These keys are also reported as text.
            case Key.Space or Key.Plus or Key.Minus: break;
            case Key.Enter when Entered != null: Press(); break;
            // With the focus ring visible, these keys move the focus as usual.
            case Key.Up or Key.Down: return !IsInFocus;
            default: return false;
        }
        return true;

        bool IsForward(Key right) => key == right != line.ReadsFromRight;
    }

    public void OnText(string text)
    {
        line.Composed = "";
        _presses = 0;
        Replace(First, Last, IsNumber ? AsDigits(text) : AsOneLine(text));
    }

    public void OnCompose(string text)
    {
        if (text.Length > 0 && First != Last) Replace(First, Last, "");
        line.Composed = text;
        _blinking = 0;
    }

    public void OnKeyboardFocus(bool isHere)
    {
        line.Composed = "";
        line.ShowsCaret = isHere;
        _blinking = 0;
        // When the field was reached by Tab, select everything, so that typing replaces it and an arrow key keeps it.
        if (isHere && IsInFocus) SelectAll();
        // A text longer than the field shows its start again.
        else if (!isHere) Select(0, 0);
        WritingChanged?.Invoke(isHere);
    }

    public override void OnPress(Pointer pointer)
    {
        base.OnPress(pointer);
        if (!IsInteractable) return;
        int index = line.IndexAt(pointer.In(line.Node));
        _presses = _sincePress < DoubleClick && (_presses > 1 || index == line.Caret) ? _presses + 1 : 1;
        _sincePress = 0;
        if (_presses == 1) Select(index, index);
        else if (_presses > 2) SelectAll();
        else
        {
            int start = CaretPositions.WordStart(Content, index), end = CaretPositions.WordEnd(Content, start);
            Select(start, end);
        }
    }

    public void OnClick(Pointer pointer) { }

    public void OnDragBegin(Pointer pointer)
    {
        // A finger scrolls the page instead of selecting text.
        if (App.Current.Input.IsUsingTouch) pointer.PassDrag(Node);
    }

    public void OnDrag(Pointer pointer)
    {
        if (IsInteractable) Select(line.Anchor, line.IndexAt(pointer.In(line.Node)));
    }

    public void OnDragEnd(Pointer pointer) { }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        float passed = App.Current.Clock.RealDelta;
        _sincePress += passed;
        if (App.Current.Input.Focus.Control != this) return;
        _blinking = (_blinking + passed) % Blink;
        line.ShowsCaret = IsInteractable && _blinking < Blink / 2;
    }

    private int First => Math.Min(line.Anchor, line.Caret);

    private int Last => Math.Max(line.Anchor, line.Caret);

    private int After(int index) => index < Content.Length ? CaretPositions.After(Content, index) : index;

    private int Before(int index) => CaretPositions.Before(Content, index);

    private void GoTo(int index, bool selects) => Select(selects ? line.Anchor : index, index);

    private void Select(int anchor, int caret)
    {
        line.Select(anchor, caret);
        _blinking = 0;
    }

    /// <summary>Deletes the selection, or the given range when nothing is selected.</summary>
    private void Delete(int start, int end)
    {
        if (First != Last) (start, end) = (First, Last);
        if (start < end) Replace(start, end, "");
    }

    private void Replace(int start, int end, string text)
    {
        if (start == end && text.Length == 0) return;
        var whole = string.Concat(Content.AsSpan(0, start), text, Content.AsSpan(end));
        if (IsNumber && !IsNumeric(whole)) return;
        line.Content = whole;
        Select(start + text.Length, start + text.Length);
        Changed?.Invoke(whole);
    }

    private static bool IsNumeric(string text) => text is "" or "-" || int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _);

    /// <summary>Removes spaces and converts the digits of all scripts to 0-9.</summary>
    private static string AsDigits(string text) =>
        string.Concat(text.Where(static c => !char.IsWhiteSpace(c)).Select(static c => char.IsDigit(c) ? (char)('0' + (int)char.GetNumericValue(c)) : c));

    private static string AsOneLine(string text) =>
        string.Concat(text.Trim('\r', '\n').ReplaceLineEndings(" ").Select(static c => char.IsControl(c) ? ' ' : c));
}
