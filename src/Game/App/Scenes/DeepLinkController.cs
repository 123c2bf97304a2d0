using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Follows a link that comes while the game runs, if the player is on a screen that can be left for it.</summary>
public sealed class DeepLinkController(
    DeepLinkManager links, WindowsManager windows, MainMenuHelper mainMenu, DailyChallengeController daily, AdvertiseManager ads) : IDisposable
{
    // The menu also counts below the settings. A level does not, whatever lies over it.
    private bool CanLeaveScreen => (mainMenu.IsOpened(windows) || daily.WindowsManager.IsOpened<DailyChallengeCalendarWindow>())
        // A level follows what is shown before it.
        && !ads.IsInterstitialShown && !ads.IsRewardedShown && !windows.IsOpened<AlertPopupController>() && !windows.IsOpened<LoadLevelController>();

    // A menu may go on to a level, and over the blurred screen comes a popup.
    private bool TakesInput => (daily.WindowsManager.GetTop() ?? windows.GetTop()) is { IsSubscribed: true }
        and not (MainMenuControllerBase { IsPassing: true } or BlurBackController);

    public void Initialize() => links.DeepLinkUpdatedEvent += OnDeepLinkUpdated;

    public void Dispose() => links.DeepLinkUpdatedEvent -= OnDeepLinkUpdated;

    private void OnDeepLinkUpdated(string link)
    {
        if (CanLeaveScreen) windows.Run(Follow(link));
    }

    private IEnumerator<Wait> Follow(string link)
    {
        // A window may just be coming. One that gives way to a level ends with the scene, and this with it.
        while (!TakesInput) yield return Wait.NextFrame;
        if (!CanLeaveScreen || !links.TryOpen(link)) yield break;
        // Links open only the events' screens, which are not among these.
        daily.CloseDailyUI();
        windows.CloseAll();
    }
}
