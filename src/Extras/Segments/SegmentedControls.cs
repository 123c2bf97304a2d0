/*
 * Shows a row of equally wide segments, of which at most one is selected. Init must run first: it
 * replaces the segments and rebuilds the separators and the selection marker for the new count. A
 * click only reports the segment's index to the owner, who then calls SelectControl to move the
 * highlight. The segment list, the separators and the marker are all addressed by segment index,
 * so they have to be rebuilt together.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>The old row of segments with counters, without an initial selection; replaced by <see cref="SegmentedControlsV2"/>.</summary>
public sealed class SegmentedControls(Node parentItems, Template itemBlueprint, Node parentSeparators, Template separatorBlueprint, Node selection) : Component
{
    private readonly List<SegmentedControlsItem> _controls = [];
    private readonly SegmentedControlsV2Separators _separators = new(separatorBlueprint, parentSeparators, fewest: 2);
    private readonly SegmentedControlsV2Selection _selection = new(selection);
    /// <summary>
    /// -1 means that nothing is selected, as after each Init.
    /// </summary>
    private int _selectedIndex = -1;

    public required SKColor SeparatorColor { get; init; }

    /// <summary>Creates the control with the look of <see cref="Segments"/>.</summary>
    public static SegmentedControls Put(Node parent)
    {
        var (node, lines, marker, items) = Segments.CreateParts(parent);
        return node.Add(new SegmentedControls(items, new Template("Segment", BuildItem), lines, new Template("Separator", BuildLine), marker)
        {
            SeparatorColor = Tones.Line,
        });
    }

    public void Init(SegmentedControlsSetup settings)
    {
        foreach (var control in _controls) control.Node.DestroyNow();
        _controls.Clear();
        // The old index would point into the new list: SelectControl would ignore a request for
        // the same index, or deselect a segment that was never selected.
        _selectedIndex = -1;
        int count = settings.Segments.Count;
        foreach (var (text, counter) in settings.Segments)
        {
            // The count before the item is added is its index. The variable belongs to this pass
            // of the loop, so each click handler keeps its own number.
            int index = _controls.Count;
            var item = itemBlueprint.Create(parentItems).Get<SegmentedControlsItem>()
                ?? throw new InvalidOperationException($"The template '{itemBlueprint.Name}' does not create a segment.");
            (item.Node.AnchorMin, item.Node.AnchorMax) = (new Vector2((float)index / count, 0), new Vector2((index + 1f) / count, 1));
            item.Init(new SegmentedControlsItemSetup(text, counter, () => settings.OnClick?.Invoke(index)));
            _controls.Add(item);
        }
        _separators.Build(count, int.MinValue, SeparatorColor);
        _selection.Build(count, 0);
    }

    /// <summary>
    /// Needs the index of an existing segment. Selecting the current one again does nothing, so no
    /// fade restarts.
    /// </summary>
    public void SelectControl(int index, bool animated)
    {
        if (index == _selectedIndex) return;
        if (_selectedIndex >= 0) _controls[_selectedIndex].SetSelection(false, animated);
        _selectedIndex = index;
        _controls[index].SetSelection(true, animated);
        _separators.Select(index, animated);
        _selection.Select(index, animated);
    }

    public void SetControlsPanelState(bool isOn) => Node.Active = isOn;

    public void SetControlsItemState(int index, bool isOn)
    {
        if (index < 0 || index >= _controls.Count) return;
        _controls[index].Node.Active = isOn;
        // A segment switches the separator before it: index 2 switches separator 1. Index 0 has
        // none before it and uses separator 0, as index 1 does.
        _separators.SetActive(Math.Max(0, index - 1), isOn);
    }

    public void SetControlsItemCount(int index, int count)
    {
        if (index >= 0 && index < _controls.Count) _controls[index].SetCounter(count);
    }

    private static void BuildItem(Node node)
    {
        var (selected, plain, button) = Segments.BuildTitles(node);
        // Only the hue comes from the theme. The alpha is kept, because it carries the fade that
        // shows or hides the title.
        selected.Themed(t => t.Color = Tones.Ink.WithAlpha(t.Color.Alpha));
        plain.Themed(t => t.Color = Tones.Ink2.WithAlpha(t.Color.Alpha));
        var (plate, text) = Segments.BuildPill(node);
        node.Add(new SegmentedControlsItem(selected, plain, button, plate.In(Tone.Rose).Node, text.In(Tone.White)));
    }

    private static void BuildLine(Node node)
    {
        Segments.BuildLine(node);
        node.Get<Plate>()?.Themed(p => p.Color = Tones.Line.WithAlpha(p.Color.Alpha));
    }
}

/// <summary>A segment with a counter.</summary>
/// <param name="counter">The node of the counter, which is hidden while the number is 0.</param>
public sealed class SegmentedControlsItem(Text selectedText, Text deselectedText, Button button, Node counter, Text counterText) : Component
{
    /// <summary>
    /// Read at construction, before the first fade changes the colours, to remember how opaque each
    /// title is when shown. Alpha is converted from 0–255 to 0–1: 51 becomes 0.2.
    /// </summary>
    private readonly float _selectionAlpha = selectedText.Color.Alpha / 255f, _deselectionAlpha = deselectedText.Color.Alpha / 255f;

    public void Init(SegmentedControlsItemSetup setup)
    {
        selectedText.SetText(setup.Text);
        deselectedText.SetText(setup.Text);
        SetCounter(setup.CounterValue);
        SetSelection(false, animated: false);
        // Adds a handler without removing an earlier one, so Init is meant to run once for each
        // created item.
        button.Clicked += setup.OnClick;
    }

    public void SetCounter(int count)
    {
        counter.Active = count != 0;
        counterText.SetText(count);
    }

    public void SetSelection(bool isSelected, bool animated)
    {
        // Both titles hold the same text, and one fades in while the other fades out.
        SegmentedControlsV2Item.Fade(selectedText, isSelected ? _selectionAlpha : 0, animated);
        SegmentedControlsV2Item.Fade(deselectedText, isSelected ? 0 : _deselectionAlpha, animated);
    }
}

/// <summary>The text, counter and click action of a segment.</summary>
public sealed record SegmentedControlsItemSetup(Words Text, int CounterValue, Action OnClick);

/// <summary>The settings of a <see cref="SegmentedControls"/>.</summary>
/// <param name="Segments">The segments' texts with their counters.</param>
/// <param name="OnClick">Called with the index of the clicked segment.</param>
public sealed record SegmentedControlsSetup(Dictionary<Words, int> Segments, Action<int>? OnClick);
