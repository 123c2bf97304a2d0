namespace Twinsight.Game;

/// <summary>Which rules and which windows go with a mode.</summary>
public static class GameModeHelper
{
    private const double DelayBeforeQuestion = 0.5;

    public static bool IsLivesGameMode(GameModeType mode) => DevicePrefsManager.IsLivesMode && mode switch
    {
        GameModeType.Daily => DevicePrefsManager.IsDcLivesMode,
        GameModeType.LiveOps => DevicePrefsManager.IsLoLivesMode,
        _ => mode < GameModeType.Pictavo,
    };

    /// <summary>Whether the mode belongs to the game itself, not to one of its events.</summary>
    public static bool IsRegularGameMode(GameModeType mode) => mode == GameModeType.Tutorial || HasTokens(mode);

    public static bool IsComboAllowedInGameMode(GameModeType mode) => ComboHelper.IsEnabled && DevicePrefsManager.IsLivesMode && HasTokens(mode);

    /// <summary>What a win window is opened with: when it has come to rest, and before its buttons come, the player may be asked for a rating, or reminded of today's challenge.</summary>
    public static WinWindowSettings GetWinWindowSettings()
    {
        var settings = new WinWindowSettings();
        settings.WidgetsAnimationCompleteAction = () =>
        {
            var rateUs = ProjectContext.Require<RateUsProjectController>();
            var reminder = ProjectContext.Require<DailyChallengeHelper>();
            // Whoever leaves the window before is not asked. A chest may still lie over it.
            if (QuorUi.WindowsManager is not { } windows || windows.Node.GetBelow<WinWindowViewBase>() is not { } window) settings.CanFinishAnimations();
            else if (rateUs.NeedShowRateUs(GameModeType.Default)) window.Run(AtRest(window.Page, () =>
            {
                rateUs.ShowRateDialog(RateUsAnalytics.Placement.core);
                settings.CanFinishAnimations();
            }));
            else if (reminder.IsNeedDailyReminder()) window.Run(AtRest(window.Page, () => reminder.OpenDailyReminderPopup(windows, settings.CanFinishAnimations)));
            else settings.CanFinishAnimations();
        };
        return settings;
    }

    private static IEnumerator<Wait> AtRest(WinPage page, Action action)
    {
        yield return Wait.Until(() => !page.IsCelebrating);
        yield return Wait.Seconds(DelayBeforeQuestion);
        action();
    }

    private static bool HasTokens(GameModeType mode) =>
        mode is GameModeType.Default or GameModeType.Random or GameModeType.Premium or GameModeType.Replay;
}
