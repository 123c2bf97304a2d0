namespace Twinsight.Framework.UI.Windows;

public sealed partial class NavigationStack
{
    private const int NoStep = 0;

    private readonly List<HidingWindow> _leaving = [];
    // The window that is currently being subscribed or unsubscribed. If it sets OnEscape meanwhile, this applies to itself and not to the top window.
    private NavigationObject? _subscribing;
    private Action? _onEscape;
    private bool _isTransition;
    private int _step;

    public Action? OnEscape
    {
        get => _top == null ? _onEscape : _top.OnEscape;
        set
        {
            if ((_subscribing ?? _top) is { } entry) entry.OnEscape = value;
            else _onEscape = value;
        }
    }

    /// <summary>Shows a newly opened window over the old top window.</summary>
    private void ShowOver(NavigationObject? old, NavigationObject entry, IWindowTransition? transition, int step)
    {
        _onEscape = null;
        if (old?.Controller is not { } covered)
        {
            ShowInFront(entry, step, animated: transition == null);
            return;
        }
        Unsubscribe(old);
        if (transition != null)
        {
            // If the window is already open, there may be others in front of it.
            entry.Controller?.GetView()?.ToFront();
            Play(transition, covered, entry, step, staysVisible: entry.IsPopup);
        }
        else if (entry.IsPopup)
        {
            covered.Hide(beforePopup: true, playAnimation: false, null);
            ShowInFront(entry, step, animated: true);
        }
        else
        {
            entry.Controller?.GetView()?.ToBack();
            Hide(covered, () => ShowInFront(entry, step, animated: true));
        }
    }

    /// <summary>Closes the old top window and shows one that was opened before it.</summary>
    private void ReturnTo(NavigationObject next, NavigationObject? old, IWindowTransition? transition, bool overPopup, int step)
    {
        if (next.Controller != null) FinishLeaving(next.Controller);
        if (old?.Controller is not { } closing)
        {
            Show(next, step, animated: true);
        }
        else if (transition != null)
        {
            Unsubscribe(old);
            Play(transition, closing, next, step, staysVisible: false);
        }
        else if (overPopup)
        {
            // The window below a popup was never hidden.
            Show(next, NoStep, animated: false);
            Close(old, () =>
            {
                if (next.Controller is { IsShown: true }) EndStep(step);
                else Show(next, step, animated: true);
            });
        }
        else
        {
            Close(old, () => Show(next, step, animated: true));
        }
    }

    private void CloseLast(NavigationObject old)
    {
        int step = BeginStep();
        Close(old, () => EndStep(step));
        // Windows that were visible below the closed popup can't be used any more, so
        // hide them. They stay if a listener has just opened another popup over them.
        foreach (var left in _list.ToArray())
            if (left.Controller is { IsShown: true } seen && !IsVisible(left)) Hide(seen, static () => { });
    }

    private void Play(IWindowTransition transition, IWindowController going, NavigationObject entry, int step, bool staysVisible)
    {
        var coming = entry.GetCurrentOrNew();
        entry.Appearing++;
        coming.Show(playAnimation: false, null);
        PutBeneathNewer(entry);
        void End()
        {
            entry.Appearing--;
            if (staysVisible)
            {
                going.Hide(beforePopup: true, playAnimation: false, null);
            }
            else if (GetVisible().FirstOrDefault(e => e.Controller == going) is { } again)
            {
                PutBeneathNewer(again);
            }
            else
            {
                going.Hide(beforePopup: false, playAnimation: false, null);
                NotifyClosed(going);
            }
            EndStep(step);
        }
        var end = staysVisible ? End : RegisterLeaving(going, End);
        if (going.GetView() is { } from && coming.GetView() is { } to) transition.Transition(from, to, end);
        else end();
    }

    private void ShowInFront(NavigationObject entry, int step, bool animated)
    {
        if (IsVisible(entry) && entry.Controller is { } controller)
        {
            controller.GetView()?.ToFront();
            // The popups in front had hidden this one.
            if (controller.IsShown) controller.GetView()?.Get<PopupFrame>()?.OnMovedToFront();
        }
        Show(entry, step, animated);
    }

    /// <summary>Shows a window if it should still be visible, and ends the step when its animation is over.</summary>
    private void Show(NavigationObject entry, int step, bool animated)
    {
        if (!IsVisible(entry))
        {
            EndStep(step);
            return;
        }
        entry.Appearing++;
        try
        {
            entry.GetCurrentOrNew().Show(animated, () =>
            {
                entry.Appearing--;
                PutBeneathNewer(entry);
                EndStep(step);
            });
        }
        catch
        {
            // Allow new steps, so that the player can go back from a window that fails.
            (entry.Appearing, _isTransition) = (0, false);
            throw;
        }
        PutBeneathNewer(entry);
    }

    private void Close(NavigationObject entry, Action then)
    {
        Unsubscribe(entry);
        if (entry.Controller is { } controller) Hide(controller, then);
    }

    private void Hide(IWindowController controller, Action then) =>
        controller.Hide(beforePopup: false, playAnimation: true, RegisterLeaving(controller, () =>
        {
            NotifyClosed(controller);
            then();
        }));

    private void CloseAtOnce(NavigationObject entry)
    {
        if (entry.Controller is not { } controller || FinishLeaving(controller)) return;
        Unsubscribe(entry);
        controller.Hide(beforePopup: false, playAnimation: false, null);
        NotifyClosed(controller);
    }

    private void Destroy(IWindowController controller)
    {
        controller.Unsubscribe();
        controller.Hide(beforePopup: false, playAnimation: false, null);
        controller.Unload();
        WindowClosed?.Invoke(controller);
    }

    private void NotifyClosed(IWindowController controller)
    {
        WindowCleanup.RunSafely(controller, () => WindowClosed?.Invoke(controller));
        // A listener may have opened the window again.
        if (!controller.IsOneOff || controller.IsShown) return;
        foreach (var entry in _list)
            if (entry.Controller == controller) entry.ClearController();
        controllersFactory.UnloadController(controller);
    }

    /// <summary>Gives the input to the top window, if it is fully shown and no transition is running.</summary>
    private void SubscribeTop()
    {
        if (_isTransition || _top is not { Appearing: 0 } entry || entry == _subscribing) return;
        if (entry.Controller is not { IsShown: true, IsSubscribed: false } controller) return;
        var outer = _subscribing;
        _subscribing = entry;
        try
        {
            controller.Subscribe();
            // The window may have opened another one on top of it while it was being subscribed.
            if (entry != _top) Unsubscribe(entry);
        }
        finally
        {
            _subscribing = outer;
        }
        if (entry != _top) SubscribeTop();
    }

    private void Unsubscribe(NavigationObject entry)
    {
        if (entry.Controller is not { } controller) return;
        var outer = _subscribing;
        _subscribing = entry;
        WindowCleanup.RunSafely(controller, controller.Unsubscribe);
        _subscribing = outer;
        entry.OnEscape = null;
    }

    private bool IsVisible(NavigationObject entry) => GetVisible().Contains(entry);

    /// <summary>Returns the windows that should be visible, from the top down to the first one that is not a popup.</summary>
    private IEnumerable<NavigationObject> GetVisible()
    {
        for (int i = _top == null ? -1 : _list.Count - 1; i >= 0; i--)
        {
            yield return _list[i];
            if (!_list[i].IsPopup) yield break;
        }
    }

    /// <summary>Moves newer windows to the front again, in case this one was shown late.</summary>
    private void PutBeneathNewer(NavigationObject entry)
    {
        for (int i = _list.LastIndexOf(entry) + 1; i > 0 && i < _list.Count; i++)
            if (_list[i].Controller is { IsShown: true } newer) newer.GetView()?.ToFront();
    }

    private int BeginStep()
    {
        _isTransition = true;
        return ++_step;
    }

    private void EndStep(int step)
    {
        // If a newer step has started, that one ends the transition.
        if (step == _step) _isTransition = false;
        SubscribeTop();
    }

    /// <summary>Cancels all running steps.</summary>
    private void EndSteps()
    {
        _step++;
        _isTransition = false;
    }

    /// <summary>Registers a window that is about to be hidden. The returned action ends this; it only works once.</summary>
    private Action RegisterLeaving(IWindowController controller, Action end)
    {
        HidingWindow? leaving = null;
        leaving = new HidingWindow(controller, () =>
        {
            if (leaving != null && _leaving.Remove(leaving)) end();
        });
        _leaving.Add(leaving);
        return leaving.End;
    }

    /// <summary>If the window is currently being hidden, jumps to the end of that, because it is needed again. Otherwise returns false.</summary>
    private bool FinishLeaving(IWindowController controller)
    {
        if (_leaving.Find(l => l.Controller == controller) is not { } leaving) return false;
        // During a transition, the window is still shown. It is hidden at the end of the transition.
        if (!controller.IsShown) controller.Hide(beforePopup: false, playAnimation: false, null);
        leaving.End();
        return true;
    }

    /// <summary>A window that is being hidden.</summary>
    private sealed record HidingWindow(IWindowController Controller, Action End);
}
