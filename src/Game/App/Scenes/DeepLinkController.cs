using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Follows a link that comes while the game runs: at once from a screen that can be left for it, else when the player comes to the menu.</summary>
public sealed class DeepLinkController(
    DeepLinkManager links, WindowsManager windows, MainMenuHelper mainMenu, DailyChallengeController daily, AdvertiseManager ads) : IDisposable
{
    // The menu also counts below the settings. A level does not, whatever lies over it.
    private bool CanLeaveScreen => (mainMenu.IsOpened(windows) || daily.WindowsManager.IsOpened<DailyChallengeCalendarWindow>())
        // A level follows what is shown before it.
        && !ads.IsInterstitialShown && !windows.IsOpened<AlertPopupController>() && !windows.IsOpened<LoadLevelController>();

    public void Initialize() => links.DeepLinkUpdatedEvent += OnDeepLinkUpdated;

    public void Dispose() => links.DeepLinkUpdatedEvent -= OnDeepLinkUpdated;

    private void OnDeepLinkUpdated(string link)
    {
        if (!CanLeaveScreen)
        {
            links.KeepForMenu(link);
            return;
        }
        if (!links.TryOpen(link)) return;
        daily.CloseDailyUI();
        windows.CloseAll();
    }
}
