namespace Twinsight.Framework.UI.Elements;

/// <summary>A drop-down list for choosing one of many entries: <c>DropDown.Put(card, ["easy", "hard"], Start);</c></summary>
/// <remarks>Use <see cref="Segments"/> for a few entries that fit side by side.</remarks>
public sealed class DropDown : Control, IKeyListener, IClickListener
{
    // Letters typed within this many seconds belong to the same search text.
    private const double Pause = 1;

    private readonly FieldBox _box;
    private readonly Text _label;
    private readonly Action<int>? _onChoose;
    private DropDownList? _list;
    private string _typed = "";
    private double _typedAt;
    private int _chosen;

    private DropDown(FieldBox box, Text label, IReadOnlyList<Words> entries, Action<int>? onChoose) =>
        (_box, _label, Entries, _onChoose, Colors) = (box, label, entries, onChoose, FieldBox.Colors);

    public IReadOnlyList<Words> Entries { get; }

    /// <summary>The index of the chosen entry.</summary>
    public int Chosen
    {
        get => _chosen;
        set
        {
            _chosen = value;
            _label.SetText(Entries[value]);
        }
    }

    public bool IsOpen => _list.IsAlive();

    public Box? TextInputArea => IsOpen ? Node.GetScreenArea() : null;

    /// <param name="onChoose">Called with the index when the player has chosen a different entry.</param>
    public static DropDown Put(Node parent, IReadOnlyList<Words> entries, Action<int>? onChoose = null, int chosen = 0)
    {
        var box = Fields.Box(parent, "DropDown");
        const float icon = 18;
        var label = Fields.Line(box.Node, entries[chosen], Tone.Ink, Fields.Side + icon + 8);
        var arrow = Pictures.Icon(box.Node, "chevron-down", icon, Tone.Ink2).Node;
        (arrow.Anchor, arrow.Offset) = (new Vector2(1, 0.5f), new Vector2(-Fields.Side - icon / 2, 0));
        var control = box.Node.Add(new DropDown(box, label, entries, onChoose) { _chosen = chosen });
        control.StateChanged += state => label.In(Fields.InkOf(state));
        return control;
    }

    /// <summary>Opens or closes the list.</summary>
    public override void Press()
    {
        if (!IsInteractable) return;
        ClickSound.Play();
        if (IsOpen) Close();
        else
        {
            _list = DropDownList.Open(this);
            _box.IsInUse = true;
        }
    }

    public void Close()
    {
        if (IsOpen) _list!.Node.Destroy(); // IsOpen has checked that it is not null
        _list = null;
        _typed = "";
        _box.IsInUse = false;
    }

    public void OnClick(Pointer pointer)
    {
        if (!pointer.IsDragging) Press();
    }

    public bool OnKey(Key key, bool shift)
    {
        if (!_list.IsAlive()) return false;
        switch (key)
        {
            case Key.Up: _list.Highlight(_list.HighlightedIndex - 1); break;
            case Key.Down: _list.Highlight(_list.HighlightedIndex + 1); break;
            case Key.PageUp: _list.Highlight(_list.HighlightedIndex - _list.Page); break;
            case Key.PageDown: _list.Highlight(_list.HighlightedIndex + _list.Page); break;
            case Key.Home: _list.Highlight(0); break;
            case Key.End: _list.Highlight(Entries.Count - 1); break;
            // While the player is typing, Space is also received as text, so ignore the key here.
            case Key.Space when IsTyping: break;
            // Ignore the key if it is still held from opening the list.
            case Key.Enter or Key.Space when App.Current.Input.WasPressed(key): Choose(_list.HighlightedIndex); break;
            case Key.Escape: Close(); break;
            case Key.Tab:
                Close();
                return false;
        }
        return true;
    }

    /// <summary>Marks the first entry that starts with the typed text.</summary>
    public void OnText(string text)
    {
        if (!_list.IsAlive()) return;
        _typed = IsTyping ? _typed + text : text;
        _typedAt = App.Current.Clock.RealNow;
        for (int i = 0; i < Entries.Count; i++)
        {
            if (!Entries[i].CurrentText.StartsWith(_typed, StringComparison.CurrentCultureIgnoreCase)) continue;
            _list.Highlight(i);
            return;
        }
    }

    private bool IsTyping => _typed.Length > 0 && App.Current.Clock.RealNow - _typedAt < Pause;

    internal void Choose(int index)
    {
        ClickSound.Play();
        Close();
        // Move the keyboard focus here, even if the list was clicked with the mouse.
        App.Current.Input.Focus.Enter(Node, this);
        if (index == _chosen) return;
        Chosen = index;
        _onChoose?.Invoke(index);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Close();
    }
}
