namespace Twinsight.Framework.UI.Windows;

/// <summary>Hears the back key for one window manager. Several may listen at once; each press goes to the one whose window is in front.</summary>
public abstract class BackKeyListener : Component
{
    /// <summary>The manager that it listens for.</summary>
    protected abstract WindowsManager? Manager { get; }

    /// <summary>Whether the back key went down in this frame and is meant for this listener, which then is the only one to hear of it.</summary>
    protected bool TakeBackKey()
    {
        var input = App.Current.Input;
        // The device's pages and ads lie over every window and hear the key by themselves.
        if (!input.WasPressed(Key.Escape) || PlayerPanels.IsAnyOpen || FindAddressee() != this) return false;
        input.Take(Key.Escape);
        return true;
    }

    private static BackKeyListener? FindAddressee()
    {
        var listeners = App.Current.Root.AllBelow<BackKeyListener>().FindAll(static l => l.IsWorking && l.Manager.IsAlive());
        var open = listeners.FindAll(static l => l.Manager?.GetTop() != null);
        int front = App.Current.Renderer.FindFront(open.ConvertAll(static l => l.Manager?.GetTop()?.GetView() ?? l.Node));
        return front >= 0 ? open[front] : open.LastOrDefault() ?? listeners.LastOrDefault();
    }
}

/// <summary>Lets what a player clicks do the same as the back key.</summary>
public static class WaysBack
{
    /// <summary>What the key does in a window, this button does too: <c>Buttons.Text(popup.Buttons, "gift_later").GoesBack()</c>.</summary>
    public static SimpleButton GoesBack(this SimpleButton button)
    {
        button.Button.IsWayOut = false;
        button.Button.Clicked += () => button.Node.GetAbove<WindowsManager>()?.GoBack();
        return button;
    }
}

/// <summary>Passes the back key on to the window manager on the same node.</summary>
public sealed class DefaultBackButtonListener : BackKeyListener, IBackButtonListener
{
    public Action? BackClick { get; set; }

    protected override WindowsManager? Manager => Node.Get<WindowsManager>();

    protected override void OnUpdate()
    {
        if (BackClick != null && TakeBackKey()) BackClick();
    }
}
