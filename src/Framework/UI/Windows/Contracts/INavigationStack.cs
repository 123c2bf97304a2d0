namespace Twinsight.Framework.UI.Windows;

/// <summary>The windows that one manager has opened, one over the other.</summary>
public interface INavigationStack
{
    /// <summary>Called for every window that closes.</summary>
    WindowEventHandler? WindowClosed { get; set; }

    IWindowController? GetTop();

    bool IsOpened<T>() where T : class, IWindowController;

    bool IsTopPopup();

    T Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController;

    T Push<T, V>(V value, bool isPopup, IWindowTransition? transition) where T : class, IWindowController;

    /// <summary>Goes back to the nearest window of a class.</summary>
    T? BackToSelectedWindow<T>(IWindowTransition? transition) where T : class, IWindowController;

    /// <summary>Closes the top window; refused while windows are on their way.</summary>
    /// <returns>The window that is uncovered.</returns>
    IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious);

    IWindowController? Pop(int count, IWindowTransition? transition);

    /// <summary>Closes the nearest window of a class, also while windows are on their way.</summary>
    bool Close<T>(bool withOpenPrevious) where T : class, IWindowController;

    void CloseAll();

    void Unload(IWindowController? controller);

    void Unload();

    /// <summary>Opens a window whose class is known only now.</summary>
    IWindowController Push(Type type, bool isPopup, IWindowTransition? transition);

    /// <summary>What the back key does instead of going back. It belongs to the top window and ends when that is covered or closed.</summary>
    Action? OnEscape { get; set; }
}
