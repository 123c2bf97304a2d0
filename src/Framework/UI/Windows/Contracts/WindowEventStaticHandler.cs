namespace Twinsight.Framework.UI.Windows;

/// <summary>Hears of the windows of all managers.</summary>
public delegate void WindowEventStaticHandler(IWindowController controller, WindowsManager manager);
