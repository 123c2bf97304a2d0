namespace Twinsight.Framework.UI.Themes;

/// <summary>The states of a button that a theme can colour.</summary>
public enum ButtonState { Normal = 0, Highlighted = 1, Pressed = 2, Selected = 3, Disabled = 4 }
