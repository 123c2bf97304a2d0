namespace Twinsight.Framework.UI.Windows;

/// <summary>A window as its manager sees it: something to show, to hide, and to give the player's input to.</summary>
public interface IWindowController
{
    QuorUiMultiTouch MultiTouch { get; }

    /// <summary>Whether the window wants the system's status bar.</summary>
    bool IsStatusBar { get; }

    StatusBarStyle StatusBar { get; }

    /// <summary>Whether it takes input now.</summary>
    bool IsSubscribed { get; }

    bool IsShown { get; }

    /// <summary>Whether it is destroyed when it closes and made anew for the next time.</summary>
    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    /// <summary>Kept for callers that open and close the window; the framework itself does not read it.</summary>
    IWindowTransition? DefaultOpenTransaction { get; set; }

    /// <inheritdoc cref="DefaultOpenTransaction"/>
    IWindowTransition? DefaultCloseTransaction { get; set; }

    Type ViewType { get; }

    /// <summary>Called once, by the manager that made the window.</summary>
    void Init(IWindowsManager manager, IWindowView? view, ILocalizationListener? localization);

    /// <summary>The node that the window consists of.</summary>
    Node? GetView();

    /// <summary>The window's name in reports.</summary>
    string? ScreenId { get; }

    /// <summary>Begins to take input.</summary>
    void Subscribe();

    void Unsubscribe();

    /// <param name="onComplete">Called when the window stands there.</param>
    void Show(bool playAnimation, Action? onComplete);

    /// <param name="beforePopup">A popup is about to cover it: it stays visible.</param>
    /// <param name="onComplete">Called when it is gone.</param>
    void Hide(bool beforePopup, bool playAnimation, Action? onComplete);

    /// <summary>Destroys the window.</summary>
    void Unload();
}

/// <summary>What a player sees of a window whose controller is an object of its own.</summary>
public interface IWindowView
{
    QuorUiMultiTouch MultiTouch { get; }

    bool IsStatusBar { get; }

    StatusBarStyle StatusBar { get; }

    bool IsOneOff { get; }

    SafeAreaBase? SafeArea { get; }

    /// <summary>The orientations that it is made for.</summary>
    QuorScreenOrientation Orientation { get; set; }

    void Init();

    void Show(bool playAnimation, Action? onComplete);

    void Hide(bool playAnimation, Action? onComplete);

    void Subscribe();

    void Unsubscribe();

    /// <summary>Sets what is called when the view is destroyed.</summary>
    void SetFinalizeCallback(Action callback);

    void Unload();
}

/// <summary>A window that is controller and view in one component.</summary>
public interface IWindowViewController : IWindowController;

/// <summary>A window that is told something when it is opened.</summary>
public interface IOpen<in V>
{
    /// <summary>Comes before the window is shown.</summary>
    void Open(V value);
}

/// <summary>A component beside a view that lets the window appear.</summary>
public interface IShowAnimation
{
    /// <param name="showLogic">Makes the window visible and puts it in front; called first.</param>
    /// <param name="onComplete">Called at the end.</param>
    void PlayShow(Action showLogic, Action onComplete);
}

/// <summary>A component beside a view that lets the window disappear.</summary>
public interface IHideAnimation
{
    /// <param name="hideLogic">Makes the window invisible; called when the animation is over.</param>
    /// <param name="onComplete">Called after that.</param>
    void PlayHide(Action hideLogic, Action onComplete);
}

/// <summary>A way from one window to another, in place of their own animations.</summary>
public interface IWindowTransition
{
    /// <param name="onComplete">Called once, at the end.</param>
    void Transition(Node oldWindow, Node newWindow, Action onComplete);
}

/// <summary>Makes the controllers of windows, one of each class, and ends them.</summary>
public interface IControllersFactory
{
    T? GetController<T>() where T : class, IWindowController;

    /// <summary>The controller of that class; null when it can't be made, for which the log has the reason.</summary>
    IWindowController? GetController(Type type);

    void UnloadController(IWindowController controller);
}

/// <summary>Hears the back key for a window manager.</summary>
public interface IBackButtonListener
{
    /// <summary>What a press does.</summary>
    Action? BackClick { get; set; }
}

/// <summary>How the screen stands, and which ways of standing a view is made for.</summary>
[Flags]
public enum QuorScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = Portrait | Landscape }

/// <summary>What a window does about several fingers while it takes input.</summary>
public enum QuorUiMultiTouch { Ignore, Enabled, Disabled }
