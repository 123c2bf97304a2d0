namespace Twinsight.Game;

/// <summary>The game's themes; the value is the theme's place in the catalog.</summary>
public enum Theme { Light = 0, Dark = 1 }
