namespace Twinsight.Framework.UI.Windows;

/// <summary>Opens and closes the windows of a scene or a module.</summary>
public interface IWindowsManager : IDeviceTypeProvider
{
    /// <summary>Raised when a window was opened, or is on top again.</summary>
    event WindowEventHandler? OpenWindow;

    /// <summary>Raised when a window was closed, or replaced by another one that is not a popup.</summary>
    event WindowEventHandler? WindowClosed;

    event Action<QuorScreenOrientation>? OrientationChanged;

    QuorScreenOrientation Orientation { get; }

    /// <summary>The action of the back key for the top window; null for the default. Windows set it in their OnSubscribe method.</summary>
    Action? OnEscape { get; set; }

    bool IsOpened<T>() where T : class, IWindowController;

    IWindowController? GetTop();

    /// <param name="isPopup">Whether the window below stays visible. This is always the case for windows with a <see cref="PopupFrame"/>.</param>
    T Open<T>(bool isPopup = false) where T : class, IWindowController;

    T Open<T>(IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;

    /// <summary>Opens a window with a value. If the window is already on top, nothing changes.</summary>
    T Open<T, V>(V value, bool isPopup = false) where T : class, IWindowController;

    T Open<T, V>(V value, IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController;

    /// <summary>Closes the top window and returns the one below it. Has no effect during a transition.</summary>
    IWindowController? Back(IWindowTransition? transition = null);

    /// <summary>Closes several windows at once.</summary>
    IWindowController? Back(int count, IWindowTransition? transition = null);

    T? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController;

    /// <summary>Closes the uppermost window of a class, even during a transition. Returns false if there is none.</summary>
    bool Close<T>(bool withOpenPrevious = true) where T : class, IWindowController;

    /// <returns>Whether there is a window below it that is now on top.</returns>
    bool CloseTopmost(bool withOpenPrevious = true);

    /// <summary>Returns the view of a class for the current orientation; null if there is no blueprint. The view is created if necessary.</summary>
    T? GetView<T>() where T : AbstractWindowView;

    /// <inheritdoc cref="GetView{T}"/>
    AbstractWindowView? GetView(Type viewType);

    void AddUiSceneSettings(UiSceneSettingsBase sceneSettingsBase);

    /// <summary>Removes the settings and destroys the windows that were created from them.</summary>
    void RemoveSceneSettings(UiSceneSettingsBase sceneSettingsBase);

    void Unload();
}

/// <summary>The stack of open windows of a window manager.</summary>
public interface INavigationStack
{
    /// <summary>Called for each window that was closed.</summary>
    WindowEventHandler? WindowClosed { get; set; }

    IWindowController? GetTop();

    bool IsOpened<T>() where T : class, IWindowController;

    bool IsTopPopup();

    T Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController;

    T Push<T, V>(V value, bool isPopup, IWindowTransition? transition) where T : class, IWindowController;

    /// <summary>Goes back to the uppermost window of a class and closes all windows above it.</summary>
    T? BackToSelectedWindow<T>(IWindowTransition? transition) where T : class, IWindowController;

    /// <summary>Closes the top window. Has no effect during a transition.</summary>
    /// <returns>The window that is now on top.</returns>
    IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious);

    IWindowController? Pop(int count, IWindowTransition? transition);

    /// <summary>Closes the uppermost window of a class, even during a transition.</summary>
    bool Close<T>(bool withOpenPrevious) where T : class, IWindowController;

    void CloseAll();

    void Unload(IWindowController? controller);

    void Unload();

    /// <summary>Opens a window whose class is only known at run time.</summary>
    IWindowController Push(Type type, bool isPopup, IWindowTransition? transition);

    /// <summary>The action of the back key for the top window; null for the default. It is reset when the window is covered or closed.</summary>
    Action? OnEscape { get; set; }
}

/// <summary>Called when a window was opened, uncovered or closed.</summary>
public delegate void WindowEventHandler(IWindowController controller);

/// <summary>Called for the windows of all managers.</summary>
public delegate void WindowEventStaticHandler(IWindowController controller, WindowsManager manager);
