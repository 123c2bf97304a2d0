using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Tells the player why something can't be done, over whatever he has before him. Every scene has alerts but the splash.</summary>
public static class Alert
{
    public static void Show(AlertMessageType type) => Show(new AlertPopupSettings { AlertMessageType = type });

    /// <summary>The same for an alert with texts, actions or a screen of its own.</summary>
    public static void Show(AlertPopupSettings alert)
    {
        // An event lies over the menu, in windows of its own.
        var windows = ProjectContext.Require<LiveOpsController>() is { TopWindow: not null, WindowsManager: var ofEvent } ? ofEvent : QuorUi.WindowsManager;
        // Something was pressed twice.
        if (windows?.GetTop() is AlertPopupController shown && shown.Says(alert)) return;
        // Another one that came in the same moment is read first: they share a window.
        if (windows?.GetTop() is BlurBackController or AlertPopupController)
            Tween.Call(0, () => Show(alert), windows).InRealTime();
        else windows?.OpenOverBlur(windows => windows.Open<AlertPopupController, AlertPopupSettings>(alert, isPopup: true));
    }
}
