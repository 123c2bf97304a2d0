/*
 * Names the texts of the panels by constant string keys, so that a mistyped name fails to compile,
 * whereas a mistyped key inside the quotes does not. The values are keys and not words to display;
 * code such as the full screen buttons hands them on as they are, for instance to a tooltip. A
 * constant can be renamed freely with its uses, but its value must stay equal to the key under
 * which the text is stored.
 */
namespace Twinsight.Framework.UI.Panels;

/// <summary>The text keys of the device's pages and ads.</summary>
[TextKeys]
internal static class PanelTexts
{
    public const string ConsentTitle = "device_consent_title";
    public const string ConsentText = "device_consent_text";
    public const string ConsentRefused = "device_consent_refused";
    public const string Accept = "device_consent_accept";
    public const string Refuse = "device_consent_refuse";
    /// <summary>
    /// Has no page name in its key, and also labels the close button that appears in full screen
    /// mode.
    /// </summary>
    public const string Quit = "device_quit";
    public const string LeaveFullScreen = "device_full_screen_leave";

    public const string TermsTitle = "device_terms_title";
    public const string TermsText = "device_terms_text";
    public const string PolicyTitle = "device_policy_title";
    public const string PolicyText = "device_policy_text";

    /// <summary>
    /// The key starts with "common_" while the rest of this group starts with "device_", so a
    /// search or rename by prefix misses it; the same holds for RightsTitle.
    /// </summary>
    public const string PreferencesTitle = "common_privacy_preferences";
    public const string AgreedText = "device_preferences_agreed";
    public const string Withdraw = "device_preferences_withdraw";
    public const string WithdrawnText = "device_preferences_withdrawn";
    public const string AgreeAgain = "device_preferences_agree_again";

    public const string RightsTitle = "common_privacy_rights";
    public const string RightsText = "device_rights_text";
    public const string Delete = "device_rights_delete";
    public const string Ask = "device_rights_ask";
    /// <summary>
    /// From here to KeepData the keys start with "device_delete_", whereas Delete itself is
    /// "device_rights_delete". SureDelete and KeepData are the "yes" and "no" of this set.
    /// </summary>
    public const string SureTitle = "device_delete_title";
    public const string SureText = "device_delete_text";
    public const string SureDelete = "device_delete_yes";
    public const string KeepData = "device_delete_no";

    public const string SupportTitle = "device_support_title";
    public const string SupportZoom = "device_support_zoom";
    public const string SupportKeys = "device_support_keys";
    public const string SupportPointer = "device_support_pointer";
    public const string SupportHints = "device_support_hints";
    public const string SupportHearts = "device_support_hearts";
    public const string SupportCombos = "device_support_combos";
    public const string SupportCoins = "device_support_coins";
    public const string SupportText = "device_support_text";

    public const string Ad = "device_ad";
    public const string GoesOnIn = "device_ad_goes_on";
    public const string RewardIn = "device_ad_reward_in";
    public const string SceneTitle = "device_ad_scene";
    /// <summary>
    /// The air, sleep and whistle keys come in pairs that differ only in the ending, "_title" or
    /// "_text"; SceneTitle has neither ending and no partner.
    /// </summary>
    public const string AirTitle = "device_ad_air_title";
    public const string AirText = "device_ad_air_text";
    public const string SleepTitle = "device_ad_sleep_title";
    public const string SleepText = "device_ad_sleep_text";
    public const string WhistleTitle = "device_ad_whistle_title";
    public const string WhistleText = "device_ad_whistle_text";
}
