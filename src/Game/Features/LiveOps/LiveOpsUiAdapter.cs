/*
 * Keeps one flag that ties the loading window to the event's screen. OpenLoadingScreen sets it,
 * and ReadyToShowEvent opens the event's screen only while it is set. The back button clears it,
 * so a player who has left the loading window isn't pulled into the event later. The other methods
 * pass single requests on to the menu, the window manager, the alerts or the subscribers of
 * HideLiveOpsUi.
 */
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Switches between the windows of the game and those of live events, and opens windows of the game for the events.</summary>
public sealed class LiveOpsUiAdapter(LiveOpsController liveOps, MainMenuHelper mainMenu, QuorvaneUtils utils) : ILiveOpsUiAdapter
{
    private const double FadeSeconds = 0.25;

    private bool _isWaiting;

    public event Action? HideLiveOpsUi;

    /// <summary>The windows of the game that can be opened on top of an event's windows.</summary>
    public static UiSceneSettings GameWindows => new UiSceneSettings().Add(BlurBackController.Build).Add(AlertPopupController.Build);

    public void OpenStartScreen()
    {
        OnBackEscape.SkipFrame = true;
        mainMenu.GoToMenu();
        utils.SetStatusBarTheme();
    }

    public void CloseStartScreen()
    {
        Afterimage.Show(FadeSeconds);
        QuorUi.WindowsManager?.CloseAll();
    }

    public void OnHideLiveOpsUi() => HideLiveOpsUi?.Invoke();

    public void OpenLoadingScreen()
    {
        _isWaiting = true;
        QuorUi.WindowsManager?.Open<LoadLevelController, LoadLevelSettings>(new LoadLevelSettings { ShowLoadingText = true, BackButtonAction = StopWaiting });
    }

    public void ReadyToShowEvent()
    {
        if (!_isWaiting) return;
        // Cleared before the screen opens, so a repeated call does nothing until OpenLoadingScreen
        // runs again.
        _isWaiting = false;
        CloseStartScreen();
        liveOps.OpenLiveOpsEventScreen(LiveOpsScreenPlacement.Banner);
    }

    /// <summary>
    /// A type without a case throws before an alert is shown, so a new type needs its own line
    /// here.
    /// </summary>
    public void OpenAlertPopup(LiveOpsAlertPopupType alertPopupType) => Alert.Show(new AlertPopupSettings
    {
        AlertMessageType = alertPopupType switch
        {
            LiveOpsAlertPopupType.NoInternet => AlertMessageType.LiveOpsNoInternet,
            LiveOpsAlertPopupType.NoDiskSpace => AlertMessageType.NoDiskSpace,
            LiveOpsAlertPopupType.SomethingWrong => AlertMessageType.SomethingWrong,
            _ => throw new ArgumentOutOfRangeException(nameof(alertPopupType), alertPopupType, "There is no alert of this type."),
        },
        ScreenId = "liveops",
    });

    private void StopWaiting()
    {
        _isWaiting = false;
        QuorUi.WindowsManager?.Back();
    }
}
