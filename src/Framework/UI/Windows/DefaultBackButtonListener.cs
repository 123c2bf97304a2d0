namespace Twinsight.Framework.UI.Windows;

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
