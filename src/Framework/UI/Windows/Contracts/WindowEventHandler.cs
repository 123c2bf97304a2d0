namespace Twinsight.Framework.UI.Windows;

/// <summary>Hears of a window that was opened, uncovered or closed.</summary>
public delegate void WindowEventHandler(IWindowController controller);
