/*
 * Holds colours that Apply copies from the theme, one lookup per key. They don't follow a theme
 * change by themselves; Apply must run again.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>The colours of a segmented control, read from the theme by its usual keys or by other ones.</summary>
public sealed class SegmentedControlsColorSetup
{
    /// <summary>
    /// If false, Apply does nothing, and colours set by hand stay.
    /// </summary>
    public bool NeedUpdateColors { get; init; } = true;
    public bool UseDefaultKeys { get; init; } = true;

    public SKColor SeparatorColor { get; set; }
    public SKColor TextSelectedColor { get; set; }
    public SKColor TextDeselectedColor { get; set; }
    public SKColor BadgeColor { get; set; }
    public SKColor BadgeTextColor { get; set; }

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
        // Custom keys count only if UseDefaultKeys is false: setting just BadgeKey changes nothing
        // by itself. With the flag off, keys that weren't set still have their usual values.
        var keys = UseDefaultKeys ? Standard : this;
        SeparatorColor = Read(keys.SeparatorKey);
        TextSelectedColor = Read(keys.TextSelectedKey);
        TextDeselectedColor = Read(keys.TextDeselectedKey);
        BadgeColor = Read(keys.BadgeKey);
        BadgeTextColor = Read(keys.BadgeTextKey);
    }

    /// <summary>
    /// A key missing from the theme gives a fully transparent colour, which replaces the earlier
    /// one.
    /// </summary>
    private static SKColor Read(string key) => ThemeManager.GetColorStatic(key, out var color) ? color : SKColor.Empty;
}
