using Quorvane.Extensions;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Starts the menu scene: its music, the menu that fits the way to play, and what the player has to hear first.</summary>
public sealed class MainMenuUIResolver(
    Trash trash, WindowsManager windows, DeepLinkManager links, MainMenuHelper mainMenu, GameModeController modes, LiveOpsController events)
{
    public void Initialize()
    {
        PlaybackController.PlayPlaylist(nameof(EMusicType.MenuMusic));
        if (GoBackToEvent())
        {
            // An event that is over has given way to the menu by then, which says it itself.
            windows.DelayFrames(() =>
            {
                if (windows.GetTop() == null) CheckAndShowAlerts("event_screen");
            }, 2);
            return;
        }
        if (links.TryOpen(links.DeepLink)) return;
        mainMenu.Open(windows);
        CheckAndShowAlerts(windows.GetTop()?.ScreenId ?? "");
    }

    /// <summary>Shows the first notice that another scene left, over the screen of that id.</summary>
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
        // Not over an event, whose end leads to the menu anyway.
        else if (trash.IsAddRewardedForNotification && windows.GetTop() != null)
        {
            trash.IsAddRewardedForNotification = false;
            windows.OpenOverBlur(static windows => windows.Open<GetHintsPopupController>(isPopup: true));
        }
    }

    public void ShowAlert(AlertMessageType type, string screenId) => Alert.Show(new AlertPopupSettings { AlertMessageType = type, ScreenId = screenId });

    /// <summary>Leads a player who comes from a level of an event to its screen, if it is still there.</summary>
    private bool GoBackToEvent()
    {
        if (modes.GameStartSource != GameStartSource.LiveOps) return false;
        // Once: the next time the player may come from somewhere else.
        modes.SetGameStartSource(GameStartSource.Default);
        return events.OpenLiveOpsEventScreen(trash.IsFromGame ? LiveOpsScreenPlacement.GameScreen : LiveOpsScreenPlacement.WinScreen);
    }
}
