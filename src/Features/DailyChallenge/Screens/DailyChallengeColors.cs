/*
 * Ties the calendar's theme colour keys to the banner, the tab bar and simple buttons; the two
 * fields are built once, while the extension method recolours the button it is called on.
 */
namespace Twinsight.DailyChallenge;

/// <summary>The colours of elements that the calendar shares with other screens.</summary>
public static class DailyChallengeColors
{
    /// <summary>
    /// Starts from the daily menu banner's colours and replaces only these three; the other values
    /// stay as that banner defines them.
    /// </summary>
    public static readonly BannerColors Banner = MenuBanner.Daily.In(DailyThemeColorKey.banner_back) with
    {
        Title = DailyThemeColorKey.banner_title_text,
        Shadow = DailyThemeColorKey.banner_shadow,
        Button = ButtonColors.White.In(DailyThemeColorKey.banner_button_default, Tone.Shade),
    };

    internal static readonly TabBarColors Tabs = new()
    {
        Selected = DailyThemeColorKey.nav_bar_enable,
        Others = DailyThemeColorKey.nav_bar_disable,
        Background = DailyThemeColorKey.nav_bar_background,
        Shadow = DailyThemeColorKey.nav_bar_separator,
    };

    internal static SimpleButton InDailyColors(this SimpleButton button) =>
        button.In(DailyThemeColorKey.button_default, DailyThemeColorKey.button_shadow, DailyThemeColorKey.text_default);
}
