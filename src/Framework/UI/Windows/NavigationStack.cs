namespace Twinsight.Framework.UI.Windows;

/// <summary>The stack of open windows of a window manager, and the steps for changing from one to another.</summary>
/// <remarks>
/// A step takes some time, and other windows can be opened and closed meanwhile. Two rules keep this in order:
/// only the top window receives input, and a step that ends late only shows its window if it should still be
/// visible. This file contains the changes of the list, and <c>NavigationStack.Steps.cs</c> the visible steps.
/// </remarks>
public sealed partial class NavigationStack(IControllersFactory controllersFactory) : INavigationStack
{
    private readonly List<NavigationObject> _list = [];

    // Null after a window was closed without showing the previous one. The other windows then stay in the list until they are used again.
    private NavigationObject? _top;

    public WindowEventHandler? WindowClosed { get; set; }

    public IWindowController? GetTop() => _top?.Controller;

    public bool IsOpened<T>() where T : class, IWindowController => _list.Exists(static e => e.Controller is T);

    public bool IsTopPopup() => _top is { IsPopup: true };

    public T Push<T>(bool isPopup, IWindowTransition? transition) where T : class, IWindowController =>
        (T)Push(typeof(T), isPopup, transition);

    public IWindowController Push(Type type, bool isPopup, IWindowTransition? transition)
    {
        var controller = Take(type);
        Push(controller, isPopup, transition);
        return controller;
    }

    public T Push<T, V>(V value, bool isPopup, IWindowTransition? transition) where T : class, IWindowController
    {
        var controller = Take(typeof(T));
        if (controller == _top?.Controller) return (T)controller;
        if (controller is not IOpen<V> window) throw new InvalidOperationException("This window need to inherited from IOpen<T> class for open");
        window.Open(value);
        Push(controller, isPopup, transition);
        return (T)controller;
    }

    public IWindowController? Pop(IWindowTransition? transition, bool withOpenPrevious) =>
        _isTransition ? null : PopNow(transition, withOpenPrevious);

    public IWindowController? Pop(int count, IWindowTransition? transition)
    {
        if (_list.Count < count)
        {
            Log.Error($"[NavigationStack] Pop with count error : count in list : {_list.Count}, count : {count}");
            return null;
        }
        return count < 1 || _list.Count < 2 || _top == null ? null : PopTo(Math.Max(0, _list.Count - count - 1), transition);
    }

    public T? BackToSelectedWindow<T>(IWindowTransition? transition) where T : class, IWindowController
    {
        if (_top == null) return null;
        if (_top.ControllerType.IsAssignableTo(typeof(T))) Log.Error("Attempt to return to the top window");
        int index = _list.FindLastIndex(static e => e.ControllerType.IsAssignableTo(typeof(T)));
        if (index >= 0) return PopTo(index, transition) as T;
        Log.Error("No window in navigation stack");
        return null;
    }

    public bool Close<T>(bool withOpenPrevious) where T : class, IWindowController
    {
        if (_top != null && _top.ControllerType.IsAssignableTo(typeof(T)))
        {
            // This also works during a transition, because the caller relies on the window being closed.
            PopNow(null, withOpenPrevious);
            return true;
        }
        int index = _list.FindLastIndex(static e => e.Controller is T);
        if (index < 0) return false;
        var entry = _list[index];
        _list.RemoveAt(index);
        // If the window is currently being covered, it is hidden at the end of that step.
        if (!_leaving.Exists(l => l.Controller == entry.Controller)) Close(entry, () => { });
        return true;
    }

    public void CloseAll()
    {
        _top = null;
        while (_list.Count > 0)
        {
            var last = _list[^1];
            _list.RemoveAll(e => e.ControllerType == last.ControllerType);
            CloseAtOnce(last);
        }
        EndSteps();
    }

    public void Unload(IWindowController? controller)
    {
        if (controller == null) return;
        FinishLeaving(controller);
        if (_top?.Controller == controller) _top = null;
        if (_list.RemoveAll(e => e.Controller == controller) > 0) Destroy(controller);
        if (_top == null) EndSteps();
    }

    public void Unload()
    {
        while (_leaving.Count > 0) FinishLeaving(_leaving[^1].Controller);
        Unload(_top?.Controller);
        while (_list.Count > 0)
        {
            if (_list[0].Controller is { } controller) Unload(controller);
            else _list.RemoveAt(0);
        }
        EndSteps();
    }

    private void Push(IWindowController controller, bool isPopup, IWindowTransition? transition)
    {
        isPopup |= controller.GetView()?.Get<PopupFrame>() != null;
        // Don't restore the keyboard focus from the last time.
        if (controller.GetView()?.Get<WindowBase>() is { IsHome: false } view) view.Last = null;
        var entry = new NavigationObject(this, controller, isPopup);
        var old = _top;
        _top = entry;
        _list.Add(entry);
        ShowOver(old, entry, transition, BeginStep());
    }

    private IWindowController? PopNow(IWindowTransition? transition, bool withOpenPrevious)
    {
        if (_top is not { } old) return null;
        _list.Remove(old);
        _top = withOpenPrevious ? _list.LastOrDefault() : null;
        if (_top is not { } next)
        {
            CloseLast(old);
            return null;
        }
        ReturnTo(next, old, transition, old.IsPopup, BeginStep());
        return next.GetCurrentOrNew();
    }

    /// <summary>Closes all windows above an entry. Only the change from the old top window to this entry is animated.</summary>
    private IWindowController? PopTo(int index, IWindowTransition? transition)
    {
        var (target, old) = (_list[index], _top);
        var above = _list.GetRange(index + 1, _list.Count - index - 1);
        _list.RemoveRange(index + 1, above.Count);
        _top = target;
        int step = BeginStep();
        for (int i = above.Count - 1; i >= 0; i--)
            if (above[i] != old && above[i].Controller != old?.Controller) CloseAtOnce(above[i]);
        ReturnTo(target, old, transition, overPopup: false, step);
        return target.GetCurrentOrNew();
    }

    /// <summary>Returns the controller of a class. It is created if necessary.</summary>
    private IWindowController Take(Type type)
    {
        var controller = Find(type) ?? Make(type);
        // A one-off window is destroyed when it has been closed, so a new one is needed.
        return FinishLeaving(controller) ? Find(type) ?? Make(type) : controller;
    }

    private IWindowController? Find(Type type) => _list.Find(e => type.IsInstanceOfType(e.Controller))?.Controller;

    private IWindowController Make(Type type) =>
        controllersFactory.GetController(type) ?? throw new InvalidOperationException($"[QuorUI] {type.Name} can't be created, so it is not opened. See the log for the reason; most often .Add({type.Name}.Build) is missing in the UiSceneSettings of its manager.");
}
