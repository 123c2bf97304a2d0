namespace Twinsight.Slots;

/// <summary>What can have a colour of its own in the tournament. The colours stand in art/themes/keys/Slots.json.</summary>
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

/// <summary>Gives popups and their buttons the tournament's colours.</summary>
internal static class SlotsLook
{
    public static PopupBody InSlotsColors(this PopupBody popup) =>
        popup.In(SlotsThemeKeyColor.slots_popup_bg, SlotsThemeKeyColor.slots_popup_title, SlotsThemeKeyColor.slots_popup_desc);

    public static SimpleButton InSlotsColors(this SimpleButton button) => button.In(
        SlotsThemeKeyColor.slots_popup_btn_bg, SlotsThemeKeyColor.slots_popup_btn_bg_shadow, SlotsThemeKeyColor.slots_popup_btn_text);
}
