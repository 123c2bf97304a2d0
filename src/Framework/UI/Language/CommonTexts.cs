/*
 * Holds the keys under which texts are looked up, not the words shown, so that screens with the
 * same message share one entry. A constant can be renamed freely, but its value must match the key
 * in the language texts.
 */
namespace Twinsight.Framework.UI.Localization;

/// <summary>The keys of texts that are used by several screens and features.</summary>
[TextKeys]
public static class CommonTexts
{
    public const string Ok = "common_ok";
    public const string Close = "common_close";
    public const string Done = "common_done";
    public const string Loading = "loading_screen_text";

    public const string NoInternetTitle = "um_no_internet_popup_title";
    public const string NoInternetText = "um_no_internet_popup_text";

    public const string WentWrongTitle = "um_smth_wrong_popup_title";
    public const string WentWrongText = "um_smth_wrong_popup_text";
    public const string WentWrongHelp = "um_smth_wrong_popup_button";

    /// <summary>
    /// Titles and texts belong together in pairs: one for no connection, one for a bad one.
    /// </summary>
    public const string OfflineToastTitle = "um_awards_toast_network_no_title";
    public const string OfflineToastText = "um_awards_toast_network_no_desc";
    public const string SlowToastTitle = "um_awards_toast_network_bad_title";
    public const string SlowToastText = "um_awards_toast_network_bad_desc";
}
