namespace Twinsight.Framework.UI.Elements;

/// <summary>A row of equally wide segments with a marker that slides to the selected one: a switch between tabs.</summary>
/// <remarks>A click selects nothing by itself: it is reported, and the owner calls <see cref="SelectControl"/>.</remarks>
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

    /// <summary>The shape of every change of selection.</summary>
    internal static (double Seconds, Func<float, float> Ease) Motion => (0.3, Easing.InOutQuart);

    /// <summary>Shows segments, one of them selected. May be called again with others.</summary>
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

    /// <summary>The one action that hears which other segment was selected, where clicks select by themselves.</summary>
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

    /// <summary>Shows a small text beside a segment's title; null hides it.</summary>
    /// <param name="animated">Whether a badge that was not there jumps up.</param>
    public void SetControlBadge(int index, Words? value, bool animated = false) => _items.SetBadge(index, value, animated);

    /// <summary>To be called when the screen was turned: the marker stands at its segment at once.</summary>
    public void OnRotate() => _selection.Settle();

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

/// <summary>What a segmented control shows, and who hears of clicks.</summary>
public sealed class SegmentedControlsSetupV2(
    SegmentedControlsSetupV2.SegmentedControlsSetupItemV2[] segments, Action<int>? onClick, int selection, bool subscribed)
{
    public SegmentedControlsSetupV2(Words[] titles, Action<int>? onClick, int selection, bool subscribed)
        : this(Array.ConvertAll(titles, t => new SegmentedControlsSetupItemV2(t)), onClick, selection, subscribed) { }

    public SegmentedControlsSetupItemV2[] Segments => segments;

    /// <summary>Called with the index of the clicked segment.</summary>
    public Action<int>? OnClick => onClick;

    /// <summary>The segment that is selected at first.</summary>
    public int Selection => selection;

    /// <summary>Whether clicks are reported now.</summary>
    public bool Subscribed { get; set; } = subscribed;

    /// <param name="Badge">A small text beside the title; null for none.</param>
    public sealed record SegmentedControlsSetupItemV2(Words Title, Words? Badge = null);
}

/// <summary>The colours of a segmented control, read from the theme by its usual keys or by other ones.</summary>
public sealed class SegmentedControlsColorSetup
{
    public bool NeedUpdateColors { get; init; } = true;
    public bool UseDefaultKeys { get; init; } = true;

    public SKColor SeparatorColor { get; set; }
    public SKColor TextSelectedColor { get; set; }
    public SKColor TextDeselectedColor { get; set; }
    public SKColor BadgeColor { get; set; }
    public SKColor BadgeTextColor { get; set; }

    /// <summary>Of the whole control.</summary>
    public ThemeColor Background { get; init; } = Tone.Well;

    /// <summary>Of what lies under the selected title.</summary>
    public ThemeColor Marker { get; init; } = Tone.Surface;

    public string SeparatorKey { get; init; } = "segmented_controls_separator";
    public string TextSelectedKey { get; init; } = "CalloutText";
    public string TextDeselectedKey { get; init; } = "segmented_controls_deselect_text";
    public string BadgeKey { get; init; } = "segmented_controls_counter_bg";
    public string BadgeTextKey { get; init; } = "segmented_controls_counter_text";

    private static readonly SegmentedControlsColorSetup Standard = new();

    /// <summary>Takes the colours of the current theme.</summary>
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
