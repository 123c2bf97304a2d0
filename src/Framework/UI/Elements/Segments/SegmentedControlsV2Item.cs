namespace Twinsight.Framework.UI.Elements;

/// <summary>A segment. Its title exists twice, for the selected and the unselected state, so that one can fade into the other.</summary>
/// <param name="createBadge">Creates the badge when it is first needed.</param>
public sealed class SegmentedControlsV2Item(Text selectedText, Text deselectedText, Button button, Func<SegmentedControlsV2Badge> createBadge) : Component
{
    private SegmentedControlsV2Badge? _badge;
    private SegmentedControlsColorSetup _colors = new();
    private bool _isSelected;

    public void Init(SegmentedControlsSetupV2.SegmentedControlsSetupItemV2 setup, bool isOn, SegmentedControlsColorSetup colors, Action onClick)
    {
        (_colors, _isSelected) = (colors, isOn);
        selectedText.SetText(setup.Title);
        deselectedText.SetText(setup.Title);
        Paint();
        SetBadge(setup.Badge, animated: false);
        button.ClearListeners();
        button.Clicked += onClick;
    }

    /// <summary>Applies the current colours.</summary>
    public void Paint()
    {
        (selectedText.Color, deselectedText.Color) = (_colors.TextSelectedColor, _colors.TextDeselectedColor);
        SetSelection(_isSelected, animated: false);
        _badge?.Configure(_colors);
    }

    public void SetSelection(bool isSelected, bool animated)
    {
        _isSelected = isSelected;
        Fade(selectedText, isSelected ? _colors.TextSelectedColor.Alpha / 255f : 0, animated);
        Fade(deselectedText, isSelected ? 0 : _colors.TextDeselectedColor.Alpha / 255f, animated);
    }

    public void SetBadge(Words? value, bool animated)
    {
        if (value == null && _badge == null) return;
        bool appears = value != null && _badge is not { Node.Active: true };
        if (_badge == null)
        {
            _badge = createBadge();
            _badge.Configure(_colors);
        }
        _badge.Setup(value, animated && appears);
    }

    internal static void Fade(Graphic graphic, float alpha, bool animated)
    {
        App.Current.Tweens.Stop(graphic);
        var (seconds, ease) = SegmentedControlsV2.Motion;
        if (animated) graphic.AlphaTo(alpha, seconds).Ease(ease);
        else graphic.Color = graphic.Color.WithAlpha((byte)(alpha * 255 + 0.5f));
    }
}

/// <summary>The segments of a control. They are kept for reuse when fewer are shown.</summary>
internal sealed class SegmentedControlsV2Items(Template blueprint, Node parent)
{
    private readonly List<SegmentedControlsV2Item> _items = [];
    private int _count, _current;

    public void Build(SegmentedControlsSetupV2.SegmentedControlsSetupItemV2[] segments, int current, Action<int> onClick, SegmentedControlsColorSetup colors)
    {
        (_count, _current) = (segments.Length, current);
        while (_items.Count < _count)
            _items.Add(blueprint.Create(parent).Get<SegmentedControlsV2Item>()
                ?? throw new InvalidOperationException($"The template '{blueprint.Name}' does not create a segment."));
        for (int i = 0; i < _items.Count; i++)
        {
            var item = _items[i];
            (item.Node.Active, item.Node.Name) = (i < _count, $"Segment {i}");
            if (i >= _count) continue;
            // Placed with anchors, so that the segments keep equal widths when the control is resized.
            (item.Node.AnchorMin, item.Node.AnchorMax) = (new Vector2((float)i / _count, 0), new Vector2((i + 1f) / _count, 1));
            int index = i;
            item.Init(segments[i], i == current, colors, () => onClick(index));
        }
    }

    public void Select(int index, bool animated)
    {
        if (index == _current) return;
        if (_current >= 0 && _current < _count) _items[_current].SetSelection(false, animated);
        if (index >= 0 && index < _count) _items[index].SetSelection(true, animated);
        _current = index;
    }

    public void Paint()
    {
        foreach (var item in _items) item.Paint();
    }

    public void SetBadge(int index, Words? value, bool animated)
    {
        if (index >= 0 && index < _count) _items[index].SetBadge(value, animated);
    }
}

/// <summary>The small text beside a segment's title.</summary>
public sealed class SegmentedControlsV2Badge(Text text, Graphic background) : Component
{
    public void Configure(SegmentedControlsColorSetup colors) => (text.Color, background.Color) = (colors.BadgeTextColor, colors.BadgeColor);

    /// <summary>Sets the text; null hides the badge, and an empty text shows an empty badge.</summary>
    /// <param name="animated">Whether to animate the badge.</param>
    public void Setup(Words? value, bool animated)
    {
        Node.Active = value != null;
        text.SetText(value ?? Words.Plain(""));
        App.Current.Tweens.Stop(Node);
        Node.Scale = Vector2.One;
        if (animated) Node.ScaleTo(1, SegmentedControlsV2.Motion.Seconds).From(Vector2.Zero).Ease(Easing.OutBack);
    }
}
