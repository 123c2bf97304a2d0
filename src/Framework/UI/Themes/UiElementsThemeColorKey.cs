/*
 * Member names serve as the theme keys themselves: UiElementsThemedColor stores key.ToString() as
 * its Key, so main_color becomes the string "main_color". Renaming a member therefore changes the
 * key that is stored, while its position in the list has no effect there.
 */
namespace Twinsight.Framework.UI.Themes;

/// <summary>The colour keys of the interface's elements.</summary>
public enum UiElementsThemeColorKey
{
    main_color,
    tab_bar_enable, tab_bar_disable, tab_bar_separator, tab_bar_background, tab_bar_button_background,
    segmented_controls_bg, segmented_controls_deselect_text, segmented_controls_counter_bg,
    segmented_controls_counter_text, segmented_controls_separator,
    modal_blackout_full, modal_blackout_content,
    popup_background, popup_title, popup_text,
    button_color, ui_elements_button_shadow, button_empty_color,
    screen_loader_bg, screen_loader_text, screen_loader_icon,
    toast_background, toast_offline_icon_background, toast_offline_icon, toast_cross_icon_background, toast_cross_icon,
    toast_title_text, toast_description_text, toast_shadow,
}
