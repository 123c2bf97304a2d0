namespace Twinsight.Framework.UI.Windows;

/// <summary>Makes the controllers of windows, one of each class, and ends them.</summary>
public interface IControllersFactory
{
    T? GetController<T>() where T : class, IWindowController;

    /// <summary>The controller of that class; null when it can't be made, for which the log has the reason.</summary>
    IWindowController? GetController(Type type);

    void UnloadController(IWindowController controller);
}
