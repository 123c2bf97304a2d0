namespace Twinsight.Game;

/// <summary>Whether something has the light theme's colour in both themes, or one for each.</summary>
public enum ThemeChangedColorBehaviour { SameColor = 0, DifferentColors = 1 }
