namespace Twinsight.Framework.Platform;

/// <summary>The look of the system's status bar that a window or theme asks for; Default leaves the choice to the theme.</summary>
public enum StatusBarStyle { Default = 0, Light = 1, Dark = 2 }
