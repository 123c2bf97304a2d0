namespace Twinsight.Framework.UI.Windows;

/// <summary>How the screen stands, and which ways of standing a view is made for.</summary>
[Flags]
public enum QuorScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = Portrait | Landscape }
