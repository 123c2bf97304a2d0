namespace Twinsight.Framework.UI.Windows;

/// <summary>A window that is controller and view in one component.</summary>
public interface IWindowViewController : IWindowController;
