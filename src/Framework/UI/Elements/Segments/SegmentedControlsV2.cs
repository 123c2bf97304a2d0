namespace Twinsight.Framework.UI.Elements;

/// <summary>A segmented control: a row of segments of equal width, with a marker that slides to the selected one.</summary>
/// <remarks>A click is only reported; the owner must call <see cref="SelectControl"/> to select the segment.</remarks>
public sealed class SegmentedControlsV2 : ThemePainter
{
    private readonly SegmentedControlsV2Items _items;
    private readonly SegmentedControlsV2Separators _separators;
    private readonly SegmentedControlsV2Selection _selection;
    private SegmentedControlsSetupV2? _settings;
    private int _selectedIndex = -1;

    internal SegmentedControlsV2(SegmentedControlsV2Items items, SegmentedControlsV2Separators separators, SegmentedControlsV2Selection selection) =>
        (_items, _separators, _selection) = (items, separators, selection);

    public SegmentedControlsColorSetup ColorSetup { get; init; } = new();

    /// <summary>The index of the selected segment.</summary>
    public int Selected => _selectedIndex;

    internal Action<int>? Chosen { get; private set; }

    /// <summary>The duration and easing of all animations when the selection changes.</summary>
    internal static (double Seconds, Func<float, float> Ease) Motion => (0.3, Easing.InOutQuart);

    /// <summary>Shows the given segments. Can be called again to replace them.</summary>
    public void Init(SegmentedControlsSetupV2 settings)
    {
        _settings = settings;
        _selectedIndex = settings.Selection;
        ColorSetup.Apply();
        int count = settings.Segments.Length;
        _separators.Build(count, settings.Selection, ColorSetup.SeparatorColor);
        _items.Build(settings.Segments, settings.Selection, OnControlClick, ColorSetup);
        _selection.Build(count, settings.Selection);
    }

    /// <summary>Sets the action that is called when a different segment is selected. Only for controls that handle clicks themselves.</summary>
    public void Subscribe(Action<int>? onChosen) => Chosen = onChosen;

    public void Subscribe()
    {
        if (_settings != null) _settings.Subscribed = true;
    }

    public void Unsubscribe()
    {
        if (_settings != null) _settings.Subscribed = false;
    }

    public void SelectControl(int index, bool animated)
    {
        if (index == _selectedIndex) return;
        _selectedIndex = index;
        _separators.Select(index, animated);
        _items.Select(index, animated);
        _selection.Select(index, animated);
    }

    public void SetPanelState(bool isOn) => Node.Active = isOn;

    /// <summary>Sets a small text beside the title of a segment; null hides it.</summary>
    /// <param name="animated">Whether to animate the badge if it was hidden.</param>
    public void SetControlBadge(int index, Words? value, bool animated = false) => _items.SetBadge(index, value, animated);

    /// <summary>Moves the marker to its segment without an animation. Call this after the screen was rotated.</summary>
    public void OnRotate() => _selection.SkipAnimation();

    protected override void Paint()
    {
        if (_settings == null) return;
        ColorSetup.Apply();
        _separators.Paint(ColorSetup.SeparatorColor);
        _items.Paint();
    }

    private void OnControlClick(int index)
    {
        if (_settings is { Subscribed: true }) _settings.OnClick?.Invoke(index);
    }
}

/// <summary>The segments of a segmented control, and the action for clicks.</summary>
public sealed class SegmentedControlsSetupV2(
    SegmentedControlsSetupV2.SegmentedControlsSetupItemV2[] segments, Action<int>? onClick, int selection, bool subscribed)
{
    public SegmentedControlsSetupV2(Words[] titles, Action<int>? onClick, int selection, bool subscribed)
        : this(Array.ConvertAll(titles, t => new SegmentedControlsSetupItemV2(t)), onClick, selection, subscribed) { }

    public SegmentedControlsSetupItemV2[] Segments => segments;

    /// <summary>Called with the index of the clicked segment.</summary>
    public Action<int>? OnClick => onClick;

    /// <summary>The index of the segment that is selected at first.</summary>
    public int Selection => selection;

    /// <summary>Whether clicks are currently reported.</summary>
    public bool Subscribed { get; set; } = subscribed;

    /// <param name="Badge">A small text beside the title; null for none.</param>
    public sealed record SegmentedControlsSetupItemV2(Words Title, Words? Badge = null);
}

/// <summary>The colours of a segmented control. They are read from the theme, with the default keys or with other ones.</summary>
public sealed class SegmentedControlsColorSetup
{
    public bool NeedUpdateColors { get; init; } = true;
    public bool UseDefaultKeys { get; init; } = true;

    public SKColor SeparatorColor { get; set; }
    public SKColor TextSelectedColor { get; set; }
    public SKColor TextDeselectedColor { get; set; }
    public SKColor BadgeColor { get; set; }
    public SKColor BadgeTextColor { get; set; }

    /// <summary>The background of the whole control.</summary>
    public ThemeColor Background { get; init; } = Tone.Well;

    /// <summary>The marker behind the selected title.</summary>
    public ThemeColor Marker { get; init; } = Tone.Surface;

    public string SeparatorKey { get; init; } = "segmented_controls_separator";
    public string TextSelectedKey { get; init; } = "CalloutText";
    public string TextDeselectedKey { get; init; } = "segmented_controls_deselect_text";
    public string BadgeKey { get; init; } = "segmented_controls_counter_bg";
    public string BadgeTextKey { get; init; } = "segmented_controls_counter_text";

    private static readonly SegmentedControlsColorSetup Standard = new();

    /// <summary>Reads the colours from the current theme.</summary>
    public void Apply()
    {
        if (!NeedUpdateColors) return;
        var keys = UseDefaultKeys ? Standard : this;
        SeparatorColor = Read(keys.SeparatorKey);
        TextSelectedColor = Read(keys.TextSelectedKey);
        TextDeselectedColor = Read(keys.TextDeselectedKey);
        BadgeColor = Read(keys.BadgeKey);
        BadgeTextColor = Read(keys.BadgeTextKey);
    }

    private static SKColor Read(string key) => ThemeManager.GetColorStatic(key, out var color) ? color : SKColor.Empty;
}
