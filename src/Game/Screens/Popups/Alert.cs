using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Shows an alert that says why something can't be done, over the current screen. The splash scene has no alerts.</summary>
public static class Alert
{
    public static void Show(AlertMessageType type) => Show(new AlertPopupSettings { AlertMessageType = type });

    /// <summary>Shows an alert with texts, actions or a screen of its own.</summary>
    public static void Show(AlertPopupSettings alert)
    {
        // An event's windows have a window manager of their own, in front of the menu.
        var windows = ProjectContext.Require<LiveOpsController>() is { TopWindow: not null, WindowsManager: var ofEvent } ? ofEvent : QuorUi.WindowsManager;
        // The same alert is already open, for example after a double click.
        if (windows?.GetTop() is AlertPopupController shown && shown.IsShowing(alert)) return;
        // Another alert is open. Both use the same window, so this one has to wait.
        if (windows?.GetTop() is BlurBackController or AlertPopupController)
            Tween.Call(0, () => Show(alert), windows).InRealTime();
        else windows?.OpenOverBlur(windows => windows.Open<AlertPopupController, AlertPopupSettings>(alert, isPopup: true));
    }
}
