/*
 * Holds the texts, colours and click action that ToastController reads when it shows a toast or
 * handles a click. One constructor takes the colours from the caller, the other looks them up in
 * the current theme or leaves them unset. The properties are plain values, so a change reaches the
 * screen only when the controller next applies them.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>What a toast says and in which colours; the owner may change the texts before each showing.</summary>
public sealed class ToastControllerSettings
{
    /// <summary>
    /// Colours given here are meant to be used, so OverrideColors is switched on without asking the
    /// caller.
    /// </summary>
    public ToastControllerSettings(string titleText, string descriptionText, Action? onClickEvent,
        SKColor backgroundColor, SKColor backgroundIconColor, SKColor iconOfflineColor, SKColor titleColor, SKColor descriptionColor,
        SKColor closeButtonBackgroundColor, SKColor closeButtonCrossIconColor)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, true);
        (BackgroundColor, BackgroundIconColor, IconOfflineColor) = (backgroundColor, backgroundIconColor, iconOfflineColor);
        (TitleColor, DescriptionColor) = (titleColor, descriptionColor);
        (CloseButtonBackgroundColor, CloseButtonCrossIconColor) = (closeButtonBackgroundColor, closeButtonCrossIconColor);
    }

    /// <param name="overrideColors">On: the toast takes the current theme's colours. Off: it keeps those that it was built with.</param>
    public ToastControllerSettings(string titleText, string descriptionText, Action? onClickEvent, bool overrideColors)
    {
        (TitleText, DescriptionText, OnClickEvent, OverrideColors) = (titleText, descriptionText, onClickEvent, overrideColors);
        // The colours stay at their default, which is harmless while OverrideColors is off,
        // because ConfigureColors then returns before reading them.
        if (!overrideColors) return;
        // The theme is read once, here. After a change of theme, build new settings or set the
        // colours again.
        BackgroundColor = Color(UiElementsThemeColorKey.toast_background);
        BackgroundIconColor = Color(UiElementsThemeColorKey.toast_offline_icon_background);
        IconOfflineColor = Color(UiElementsThemeColorKey.toast_offline_icon);
        CloseButtonBackgroundColor = Color(UiElementsThemeColorKey.toast_cross_icon_background);
        CloseButtonCrossIconColor = Color(UiElementsThemeColorKey.toast_cross_icon);
        TitleColor = Color(UiElementsThemeColorKey.toast_title_text);
        DescriptionColor = Color(UiElementsThemeColorKey.toast_description_text);

        // The enum member's name is itself the lookup key, so renaming a member changes what is
        // looked up. A key that is not found gives the empty colour, which is transparent.
        static SKColor Color(UiElementsThemeColorKey key) => ThemeManager.GetColorStatic(key.ToString(), out var color) ? color : SKColor.Empty;
    }

    /// <summary>
    /// Read at each PlayShow and after a change of orientation; setting it alone does not alter a
    /// visible toast.
    /// </summary>
    public string TitleText { get; set; }
    public string DescriptionText { get; set; }
    public SKColor BackgroundColor { get; set; }
    public SKColor BackgroundIconColor { get; set; }
    public SKColor IconOfflineColor { get; set; }
    public SKColor TitleColor { get; set; }
    public SKColor DescriptionColor { get; set; }

    /// <summary>Shown while the cross is pressed.</summary>
    public SKColor CloseButtonBackgroundColor { get; set; }

    public SKColor CloseButtonCrossIconColor { get; set; }

    /// <summary>Called when the cross is clicked.</summary>
    public Action? OnClickEvent { get; set; }

    /// <summary>
    /// Read at each PlayShow. Switching it off later does not bring back the built colours, as
    /// those were overwritten. Before switching it on for settings made without colours, set them
    /// all, or the parts turn transparent.
    /// </summary>
    public bool OverrideColors { get; set; }
}
