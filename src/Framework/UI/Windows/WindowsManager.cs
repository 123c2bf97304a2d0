namespace Twinsight.Framework.UI.Windows;

/// <summary>Opens and closes the windows of a scene or a module. They are children of its node.</summary>
/// <remarks>
/// Each window is created once and then kept. This file contains the methods for callers, <c>WindowsManager.Making.cs</c>
/// creates and destroys windows, and <c>WindowsManager.Initialize.cs</c> initializes the manager.
/// </remarks>
public sealed partial class WindowsManager : Component, IWindowsManager, IControllersFactory
{
    private INavigationStack? _stack;

    /// <summary>Raised for the windows of all managers, after the manager's own event.</summary>
    public static event WindowEventStaticHandler? OpenWindowStatic;

    /// <inheritdoc cref="OpenWindowStatic"/>
    public static event WindowEventStaticHandler? WindowClosedStatic;

    public event WindowEventHandler? OpenWindow;

    public event WindowEventHandler? WindowClosed;

    public event Action<QuorScreenOrientation>? OrientationChanged;

    public bool IsInitialized { get; private set; }

    public QuorScreenOrientation Orientation { get; private set; }

    public Action? OnEscape
    {
        get => _stack?.OnEscape;
        set { if (_stack != null) _stack.OnEscape = value; }
    }

    private INavigationStack Stack =>
        _stack ?? throw new InvalidOperationException($"The windows of '{Node.Path}' can't be used yet: initialize their manager first.");

    private static QuorScreenOrientation ScreenOrientation => ScreenUtils.IsLandscape ? QuorScreenOrientation.Landscape : QuorScreenOrientation.Portrait;

    public bool IsTablet() => _deviceType.IsTablet();

    public bool IsOpened<T>() where T : class, IWindowController => _stack?.IsOpened<T>() == true;

    public IWindowController? GetTop() => _stack?.GetTop();

    public bool IsTopPopup() => _stack?.IsTopPopup() == true;

    public T Open<T>(bool isPopup = false) where T : class, IWindowController => NotifyOpened(Stack.Push<T>(isPopup, null));

    public T Open<T>(IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController =>
        NotifyOpened(Stack.Push<T>(isPopup, transition));

    public T Open<T, V>(V value, bool isPopup = false) where T : class, IWindowController => NotifyOpened(Stack.Push<T, V>(value, isPopup, null));

    public T Open<T, V>(V value, IWindowTransition? transition, bool isPopup = false) where T : class, IWindowController =>
        NotifyOpened(Stack.Push<T, V>(value, isPopup, transition));

    /// <summary>Opens a window whose class is only known at run time.</summary>
    public IWindowController Open(Type type, bool isPopup = false)
    {
        if (!type.IsAssignableTo(typeof(IWindowController)))
            throw new ArgumentException($"[QuorUI] {type.Name} not implements IWindowController", nameof(type));
        if (type.ContainsGenericParameters) throw new ArgumentException("[QuorUI] something wrong with window manager", nameof(type));
        return NotifyOpened(Stack.Push(type, isPopup, null));
    }

    public IWindowController? Back(IWindowTransition? transition = null) =>
        GetTop() == null ? null : NotifyOpenedIfAny(Stack.Pop(transition, withOpenPrevious: true));

    public IWindowController? Back(int count, IWindowTransition? transition = null) =>
        GetTop() == null ? null : NotifyOpenedIfAny(Stack.Pop(count, transition));

    public T? BackToSelectWindow<T>(IWindowTransition? transition = null) where T : class, IWindowController =>
        NotifyOpenedIfAny(Stack.BackToSelectedWindow<T>(transition));

    public bool Close<T>(bool withOpenPrevious = true) where T : class, IWindowController => Stack.Close<T>(withOpenPrevious);

    public bool CloseTopmost(bool withOpenPrevious = true) => Stack.Pop(null, withOpenPrevious) != null;

    public void CloseAll() => _stack?.CloseAll();

    /// <summary>
    /// Does the same as the back key: calls the top window's <see cref="OnEscape"/> if it is set. Otherwise presses
    /// the window's button for leaving, if it has one; nothing happens while that is disabled. Otherwise goes back.
    /// </summary>
    public void GoBack()
    {
        var top = GetTop();
        if (OnEscape is { } instead) instead();
        else if (top?.GetView()?.AllBelow<Control>(inactive: true).FindAll(static c => c.IsCancel) is { Count: > 0 } cancelControls)
            cancelControls.Find(way => top.IsSubscribed && way.IsInteractable)?.Press();
        else Back();
    }

    protected override void OnResize()
    {
        var orientation = ScreenOrientation;
        if (!IsInitialized || orientation == Orientation) return;
        Orientation = orientation;
        _canvasScalerUtil?.ApplyDefaultReferenceResolution();
        App.Current.Layout.Now(Node);
        OrientationChanged?.Invoke(orientation);
    }

    private T? NotifyOpenedIfAny<T>(T? controller) where T : class, IWindowController => controller == null ? null : NotifyOpened(controller);

    private T NotifyOpened<T>(T controller) where T : class, IWindowController
    {
        OpenWindow?.Invoke(controller);
        OpenWindowStatic?.Invoke(controller, this);
        return controller;
    }

    private void NotifyClosed(IWindowController controller)
    {
        WindowClosed?.Invoke(controller);
        WindowClosedStatic?.Invoke(controller, this);
    }
}
