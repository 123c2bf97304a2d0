namespace Twinsight.Game;

/// <summary>Whether a text has the light theme's font in both themes, one for each, or keeps what it has.</summary>
public enum ThemeChangedFontBehaviour { SameFont = 0, DifferentFonts = 1, NoChangeFont = 2 }
