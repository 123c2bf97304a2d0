namespace Twinsight.Framework.UI.Themes;

/// <summary>The theme settings of the interface's elements.</summary>
public sealed class ThemeSettingsUiElements : ThemeSettingBase<UiElementsThemeColorKey, UiElementsThemeSpriteKey>
{
    public override string SettingName => "UiElements";
}
