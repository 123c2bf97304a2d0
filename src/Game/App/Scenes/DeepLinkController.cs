using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Opens links that arrive while the game is running, if the player can leave the current screen.</summary>
public sealed class DeepLinkController(
    DeepLinkManager deepLinks, WindowsManager windows, MainMenuHelper mainMenu, DailyChallengeController dailyChallenge, AdvertiseManager ads) : IDisposable
{
    // The menu can also be left while the settings are open on top of it. A level can't be left.
    private bool CanLeaveScreen => (mainMenu.IsOpened(windows) || dailyChallenge.WindowsManager.IsOpened<DailyChallengeCalendarWindow>())
        // After these the game may continue with a level.
        && !ads.IsInterstitialShown && !ads.IsRewardedShown && !windows.IsOpened<AlertPopupController>() && !windows.IsOpened<LoadLevelController>();

    // A menu may be about to start a level, and a blurred background is about to open a popup.
    private bool CanTakeInput => (dailyChallenge.WindowsManager.GetTop() ?? windows.GetTop()) is { IsSubscribed: true }
        and not (MainMenuControllerBase { IsLeavingForLevel: true } or BlurBackController);

    public void Initialize() => deepLinks.DeepLinkUpdatedEvent += OnDeepLinkUpdated;

    public void Dispose() => deepLinks.DeepLinkUpdatedEvent -= OnDeepLinkUpdated;

    private void OnDeepLinkUpdated(string link)
    {
        if (CanLeaveScreen) windows.Run(OpenWhenReady(link));
    }

    private IEnumerator<Wait> OpenWhenReady(string link)
    {
        // A window may just be opening. If a level is about to start, the scene ends and this routine stops.
        while (!CanTakeInput) yield return Wait.NextFrame;
        if (!CanLeaveScreen || !deepLinks.TryOpen(link)) yield break;
        // Links open only the screens of live events, which these calls don't close.
        dailyChallenge.CloseDailyUI();
        windows.CloseAll();
    }
}
