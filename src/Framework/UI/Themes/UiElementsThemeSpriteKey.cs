namespace Twinsight.Framework.UI.Themes;

/// <summary>The picture keys of the interface's elements.</summary>
public enum UiElementsThemeSpriteKey { ui_elements_quor_popup_back }
