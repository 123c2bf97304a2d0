namespace Twinsight.Game;

/// <summary>
/// The colour keys of the privacy notice, as a toast and as a popup. Their colours are defined in
/// art/themes/keys/PrivacyNotification.json.
/// </summary>
public enum PrivacyNotificationThemeColorsKey
{
    privacy_notification_toast_background,
    privacy_notification_toast_background_shadow,
    privacy_notification_toast_title_text,
    privacy_notification_toast_description_text,
    privacy_notification_description_toast_link_text,
    privacy_notification_toast_accept_button,
    privacy_notification_toast_accept_text,
    privacy_notification_toast_close_button,
    privacy_notification_popup_background,
    privacy_notification_popup_title_text,
    privacy_notification_popup_description_text,
    privacy_notification_description_popup_link_text,
    privacy_notification_popup_accept_button,
    privacy_notification_popup_accept_shadow_button,
    privacy_notification_popup_accept_text,
    privacy_notification_popup_close_button,
    privacy_notification_popup_close_cross,
    privacy_notification_popup_shadow_icon,
}
