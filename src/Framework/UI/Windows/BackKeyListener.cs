namespace Twinsight.Framework.UI.Windows;

/// <summary>Handles the back key for a window manager. If there are several listeners, only the one with the frontmost window receives the key.</summary>
public abstract class BackKeyListener : Component
{
    /// <summary>The manager that this listener belongs to.</summary>
    protected abstract WindowsManager? Manager { get; }

    /// <summary>Whether the back key was pressed in this frame and is meant for this listener. If so, other listeners don't receive it.</summary>
    protected bool TakeBackKey()
    {
        var input = App.Current.Input;
        // The device's pages and ads are in front of all windows and handle the key themselves.
        if (!input.WasPressed(Key.Escape) || PlayerPanels.IsAnyOpen || FindAddressee() != this) return false;
        input.Take(Key.Escape);
        return true;
    }

    private static BackKeyListener? FindAddressee()
    {
        var listeners = App.Current.Root.AllBelow<BackKeyListener>().FindAll(static l => l.IsActive && l.Manager.IsAlive());
        var open = listeners.FindAll(static l => l.Manager?.GetTop() != null);
        int front = App.Current.Renderer.FindFront(open.ConvertAll(static l => l.Manager?.GetTop()?.GetView() ?? l.Node));
        return front >= 0 ? open[front] : open.LastOrDefault() ?? listeners.LastOrDefault();
    }
}

/// <summary>Connects buttons with the action of the back key.</summary>
public static class BackKeyButtons
{
    /// <summary>Makes a button do the same as the back key: <c>Buttons.Text(popup.Buttons, "gift_later").GoesBack()</c>.</summary>
    public static SimpleButton GoesBack(this SimpleButton button)
    {
        button.Button.IsCancel = false;
        button.Button.Clicked += () => button.Node.GetAbove<WindowsManager>()?.GoBack();
        return button;
    }
}

/// <summary>Forwards the back key to the window manager on the same node.</summary>
public sealed class DefaultBackButtonListener : BackKeyListener, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override WindowsManager? Manager => Node.Get<WindowsManager>();

    protected override void OnUpdate()
    {
        if (BackClick != null && TakeBackKey()) BackClick();
    }
}
