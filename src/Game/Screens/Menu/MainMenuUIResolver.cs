using Quorvane.Extensions;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Starts the menu scene: plays its music, opens the menu that fits the way to play, and shows pending alerts.</summary>
public sealed class MainMenuUIResolver(
    Trash trash, WindowsManager windows, DeepLinkManager deepLinks, MainMenuHelper mainMenu, GameModeController modes, LiveOpsController liveOps)
{
    public void Initialize()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.MenuMusic));
        if (TryReturnToEvent())
        {
            // If the event is over, the menu has opened instead by then and shows the alerts itself.
            windows.DelayFrames(() =>
            {
                if (windows.GetTop() == null) CheckAndShowAlerts("event_screen");
            }, 2);
            return;
        }
        if (deepLinks.TryOpen(deepLinks.DeepLink)) return;
        mainMenu.Open(windows);
        CheckAndShowAlerts(windows.GetTop()?.ScreenId ?? "");
    }

    /// <summary>Shows the first alert that another scene has left, over the screen with the given id.</summary>
    public void CheckAndShowAlerts(string screenId)
    {
        var error = trash.LevelError;
        if (error != LevelError.None)
        {
            trash.LevelError = LevelError.None;
            ShowAlert(error switch
            {
                LevelError.NoNetwork => AlertMessageType.NoInternet,
                LevelError.NoLevelOfDay => AlertMessageType.DailyError404,
                LevelError.DiskFull => AlertMessageType.NoDiskSpace,
                _ => AlertMessageType.SomethingWrong,
            }, screenId);
        }
        // Not over an event's screen, because the menu follows it anyway.
        else if (trash.IsAddRewardedForNotification && windows.GetTop() != null)
        {
            trash.IsAddRewardedForNotification = false;
            windows.OpenOverBlur(static windows => windows.Open<GetHintsPopupController>(isPopup: true));
        }
    }

    public void ShowAlert(AlertMessageType type, string screenId) => Alert.Show(new AlertPopupSettings { AlertMessageType = type, ScreenId = screenId });

    /// <summary>Opens the event's screen if the player comes from one of its levels and the event still exists.</summary>
    private bool TryReturnToEvent()
    {
        if (modes.GameStartSource != GameStartSource.LiveOps) return false;
        // Reset, because the player may come from somewhere else the next time.
        modes.SetGameStartSource(GameStartSource.Default);
        return liveOps.OpenLiveOpsEventScreen(trash.IsFromGame ? LiveOpsScreenPlacement.GameScreen : LiveOpsScreenPlacement.WinScreen);
    }
}
