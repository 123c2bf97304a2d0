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
