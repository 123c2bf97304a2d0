namespace Twinsight.Game;

/// <summary>Tells the player, once, that nothing can be saved, and in which folder.</summary>
public static class UnsavedNotice
{
    public static void Initialize() => App.Current.Saves.Refused += static _ => RoutineManager.Instance.StartCor(Tell());

    private static IEnumerator<Wait> Tell()
    {
        // Nothing that the player is just doing is cut off.
        yield return Wait.Until(static () => QuorUi.WindowsManager?.GetTop() is { IsSubscribed: true } && App.Current.Input.Enabled);
        if (QuorUi.WindowsManager is not { } windows) yield break;
        // It goes on when the notice is closed.
        (windows.GetTop() as IGameWindow)?.SetPauseLevelTimer(true);
        var notice = new AlertPopupSettings { AlertMessageType = AlertMessageType.NotSaved, ScreenId = QuorUi.TopControllerScreenId, Subject = App.Current.Files.Folder };
        windows.Open<BlurBackController, BlurBackSettings>(
            new BlurBackSettings { OnOpen = () => windows.Open<AlertPopupController, AlertPopupSettings>(notice, isPopup: true) }, isPopup: true);
    }
}
