using Twinsight.DailyChallenge;

namespace Twinsight.Game;

/// <summary>Opens links that arrive while the game is running, if the player can leave the current screen.</summary>
public sealed class DeepLinkController(
    DeepLinkManager links, WindowsManager windows, MainMenuHelper mainMenu, DailyChallengeController daily, AdvertiseManager ads) : IDisposable
{
    // The menu can also be left while the settings are open on top of it. A level can't be left.
    private bool CanLeaveScreen => (mainMenu.IsOpened(windows) || daily.WindowsManager.IsOpened<DailyChallengeCalendarWindow>())
        // After these the game may continue with a level.
        && !ads.IsInterstitialShown && !ads.IsRewardedShown && !windows.IsOpened<AlertPopupController>() && !windows.IsOpened<LoadLevelController>();

    // A menu may be about to start a level, and a blurred background is about to open a popup.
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
        // A window may just be opening. If a level is about to start, the scene ends and this routine stops.
        while (!TakesInput) yield return Wait.NextFrame;
        if (!CanLeaveScreen || !links.TryOpen(link)) yield break;
        // Links open only the screens of live events, which these calls don't close.
        daily.CloseDailyUI();
        windows.CloseAll();
    }
}
