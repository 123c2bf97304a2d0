namespace Twinsight.Framework.UI.Themes;

/// <summary>The colour keys that all screens and features share.</summary>
public enum CommonThemeColor
{
    None = 0,
    MainColor = 10,
    Separator = 11,
    Background = 30,
    Background2 = 31,
    Label = 50,
    Label2 = 51,
    Label3 = 52,
    Label4 = 53,
    CalloutText = 54,
    QuorBlue = 70,
    QuorGray = 71,
    QuorOrange = 72,
    QuorGreen = 73,
    QuorRed = 74,
    QuorPink = 75,
    QuorIndigo = 76,
    QuorYellow = 77,
    QuorGray1 = 90,
    QuorGray2 = 91,
    QuorGray3 = 92,
    QuorGray4 = 93,
    QuorGray5 = 94,
    BackgroundTransparent = 110,
}

/// <summary>The picture keys that all screens and features share.</summary>
public enum CommonThemeSprite { None = 0, Background = 30, Background2 = 31 }

/// <summary>The colour keys of the user interface elements.</summary>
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

/// <summary>The picture keys of the user interface elements.</summary>
public enum UiElementsThemeSpriteKey { ui_elements_quor_popup_back }
