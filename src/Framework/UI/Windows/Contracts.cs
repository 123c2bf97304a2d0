namespace Twinsight.Framework.UI.Windows;

/// <summary>A window, as used by the window manager. It can be shown and hidden, and receives input while it is on top.</summary>
public interface IWindowController
{
    QuorUiMultiTouch MultiTouch { get; }

    /// <summary>Whether the system's status bar should be visible.</summary>
    bool IsStatusBar { get; }

    StatusBarStyle StatusBar { get; }

    /// <summary>Whether the window currently receives input.</summary>
    bool IsSubscribed { get; }

    bool IsShown { get; }

    /// <summary>Whether the window is destroyed when it closes, and created again the next time.</summary>
    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    /// <summary>The default transition for code that opens and closes the window. The framework does not use it.</summary>
    IWindowTransition? DefaultOpenTransaction { get; set; }

    /// <inheritdoc cref="DefaultOpenTransaction"/>
    IWindowTransition? DefaultCloseTransaction { get; set; }

    Type ViewType { get; }

    /// <summary>Initializes the window. Called once by its window manager.</summary>
    void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization);

    /// <summary>Returns the root node of the window.</summary>
    Node? GetView();

    /// <summary>The name of the window in analytics and crash reports.</summary>
    string? ScreenId { get; }

    /// <summary>Starts receiving input.</summary>
    void Subscribe();

    void Unsubscribe();

    /// <param name="onComplete">Called when the window has been shown.</param>
    void Show(bool playAnimation, Action? onComplete);

    /// <param name="beforePopup">Whether the window is only covered by a popup and stays visible.</param>
    /// <param name="onComplete">Called when the window has been hidden.</param>
    void Hide(bool beforePopup, bool playAnimation, Action? onComplete);

    /// <summary>Destroys the window.</summary>
    void Unload();
}

/// <summary>The view of a window with a separate controller.</summary>
public interface IWindowView
{
    QuorUiMultiTouch MultiTouch { get; }

    bool IsStatusBar { get; }

    StatusBarStyle StatusBar { get; }

    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    /// <summary>The orientations that the view supports.</summary>
    QuorScreenOrientation Orientation { get; set; }

    void Init();

    void Show(bool playAnimation, Action? onComplete);

    void Hide(bool playAnimation, Action? onComplete);

    void Subscribe();

    void Unsubscribe();

    /// <summary>Sets the callback for when the view is destroyed.</summary>
    void SetFinalizeCallback(Action callback);

    void Unload();
}

/// <summary>A window whose controller and view are the same component.</summary>
public interface IWindowViewController : IWindowController;

/// <summary>A window that is opened with a value.</summary>
public interface IOpen<in V>
{
    /// <summary>Receives the value. Called before the window is shown.</summary>
    void Open(V value);
}

/// <summary>The animation for showing a window. Add it to the node of the view.</summary>
public interface IShowAnimation
{
    /// <param name="showLogic">Makes the window visible in front of the others; the animation calls it first.</param>
    /// <param name="onComplete">The animation calls this at its end.</param>
    void PlayShow(Action showLogic, Action onComplete);
}

/// <summary>The animation for hiding a window. Add it to the node of the view.</summary>
public interface IHideAnimation
{
    /// <param name="hideLogic">Makes the window invisible; the animation calls it at its end.</param>
    /// <param name="onComplete">The animation calls this last.</param>
    void PlayHide(Action hideLogic, Action onComplete);
}

/// <summary>An animated change from one window to another, used instead of the windows' own animations.</summary>
public interface IWindowTransition
{
    /// <param name="onComplete">Must be called once at the end.</param>
    void Transition(Node oldWindow, Node newWindow, Action onComplete);
}

/// <summary>Creates and destroys window controllers. There is one of each class.</summary>
public interface IControllersFactory
{
    T? GetController<T>() where T : class, IWindowController;

    /// <summary>Returns the controller of a class; null if it can't be created. The reason is logged.</summary>
    IWindowController? GetController(Type type);

    void UnloadController(IWindowController controller);
}

/// <summary>Receives the back key for a window manager.</summary>
public interface IBackButtonListener
{
    /// <summary>The action for the back key.</summary>
    Action? BackClick { get; set; }
}

/// <summary>The orientation of the screen, or the orientations that a view supports.</summary>
[Flags]
public enum QuorScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = Portrait | Landscape }

/// <summary>Whether a window changes the support for several simultaneous touches while it receives input.</summary>
public enum QuorUiMultiTouch { Ignore, Enabled, Disabled }
