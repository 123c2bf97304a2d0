namespace Twinsight.Framework.UI.Windows;

/// <summary>Opens and closes windows for a scene or a module.</summary>
public interface IWindowsManager : IDeviceTypeProvider
{
    /// <summary>Raised when a window was opened or uncovered.</summary>
    event WindowEventHandler? OpenWindow;

    /// <summary>Raised when a window has closed, also when another one that is no popup took its place.</summary>
    event WindowEventHandler? WindowClosed;

    event Action<QuorScreenOrientation>? OrientationChanged;

    QuorScreenOrientation Orientation { get; }

    /// <summary>What the back key does in the top window instead of going back; windows set it when they are subscribed.</summary>
    Action? OnEscape { get; set; }

    bool IsOpened<T>() where T : class, IWindowController;

    IWindowController? GetTop();

    /// <param name="isPopup">The window below stays visible, as it always does under a window with a <see cref="PopupFrame"/>.</param>
    T Open<T>(bool isPopup = false) where T : class, IWindowController;

    T Open<T>(IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;

    /// <summary>Opens a window and tells it something; a window that is on top already is left as it is.</summary>
    T Open<T, V>(V value, bool isPopup = false) where T : class, IWindowController;

    T Open<T, V>(V value, IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;

    /// <summary>Closes the top window and returns the one that is uncovered; does nothing while windows are on their way.</summary>
    IWindowController? Back(IWindowTransition? transition = null);

    /// <summary>Closes several windows at once.</summary>
    IWindowController? Back(int count, IWindowTransition? transition = null);

    T? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Closes the nearest window of a class, also while windows are on their way; false when there is none.</summary>
    bool Close<T>(bool withOpenPrevious = true) where T : class, IWindowController;

    /// <returns>Whether another window was uncovered.</returns>
    bool CloseTopmost(bool withOpenPrevious = true);

    /// <summary>The view of a class for the orientation of now; made when there is none yet.</summary>
    T? GetView<T>() where T : AbstractWindowView;

    /// <inheritdoc cref="GetView{T}"/>
    AbstractWindowView? GetView(Type viewType);

    void AddUiSceneSettings(UiSceneSettingsBase sceneSettingsBase);

    /// <summary>Takes the settings out and destroys the windows that came from them.</summary>
    void RemoveSceneSettings(UiSceneSettingsBase sceneSettingsBase);

    void Unload();
}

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

/// <summary>Hears of a window that was opened, uncovered or closed.</summary>
public delegate void WindowEventHandler(IWindowController controller);

/// <summary>Hears of the windows of all managers.</summary>
public delegate void WindowEventStaticHandler(IWindowController controller, WindowsManager manager);
