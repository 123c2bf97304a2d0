/*
 * Names the tournament's colours as enum keys and applies them to popups, buttons and background
 * rays. Popups and buttons are handed the keys themselves, while ReplacePink looks up
 * slots_main_module_color and shifts it by comparing a fixed pink with the requested shade.
 * PutRays takes that second path inside its Themed callback.
 */
namespace Twinsight.Slots;

/// <summary>The colour keys of the tournament. Their colours are in art/themes/keys/Slots.json.</summary>
public enum SlotsThemeKeyColor
{
    slots_main_app_color,
    slots_main_module_color,
    slots_title,
    slots_title_pressed,
    slots_segmented_controls_bg,
    slots_segmented_controls_select_bg,
    slots_segmented_controls_select_text,
    slots_segmented_controls_deselect_text,
    slots_segmented_controls_counter_bg,
    slots_segmented_controls_counter_text,
    slots_paginator_active,
    slots_paginator_inactive,
    slots_popup_title,
    slots_popup_bg,
    slots_popup_btn_bg,
    slots_popup_btn_bg_shadow,
    slots_popup_btn_text,
    slots_popup_desc,
    slots_pays_desc,
    slots_pays_outline,
    slots_loader_color,
    slots_leaderboard_bg,
    slots_player,
    slots_player_highlighted,
    slots_player_selector,
    slots_player_divider,
    slots_banner_top,
    slots_banner_bottom,
    slots_banner_shadow,
}

/// <summary>Applies the tournament's colours to its elements.</summary>
internal static class SlotsColors
{
    /// <summary>
    /// The reference that ReplacePink compares each requested shade with, so changing it alters the
    /// rays too, not just one element.
    /// </summary>
    private static readonly SKColor Pink = new(0xE0, 0x3F, 0x66);

    /// <summary>Returns the colour that replaces a shade of pink when the tournament's main colour is changed.</summary>
    public static SKColor ReplacePink(SKColor pink) => Tones.Of(SlotsThemeKeyColor.slots_main_module_color).ShiftLike(Pink, pink);

    /// <summary>
    /// The shade is given as red, green and blue only, which makes it opaque, so the callback
    /// copies the alpha from the rays' present colour to keep their transparency.
    /// </summary>
    public static Rays PutRays(Node tab) =>
        Rays.Put(tab, 620, background: tab.GetAbove<ScreenBackground>())
            .Themed(static rays => rays.Color = ReplacePink(new(0xFF, 0x9D, 0xB0)).WithAlpha(rays.Color.Alpha));

    public static PopupBody InSlotsColors(this PopupBody popup) =>
        popup.In(SlotsThemeKeyColor.slots_popup_bg, SlotsThemeKeyColor.slots_popup_title, SlotsThemeKeyColor.slots_popup_desc);

    /// <summary>
    /// The keys go by position: background, shadow, then text.
    /// </summary>
    public static SimpleButton InSlotsColors(this SimpleButton button) => button.In(
        SlotsThemeKeyColor.slots_popup_btn_bg, SlotsThemeKeyColor.slots_popup_btn_bg_shadow, SlotsThemeKeyColor.slots_popup_btn_text);
}
