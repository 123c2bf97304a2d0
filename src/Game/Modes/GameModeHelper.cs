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

    /// <summary>What a win window is opened with: when it has come to rest, and before its buttons come, the player may be asked for a rating.</summary>
    public static WinWindowSettings GetWinWindowSettings()
    {
        var settings = new WinWindowSettings();
        settings.WidgetsAnimationCompleteAction = () =>
        {
            var rateUs = ProjectContext.Require<RateUsProjectController>();
            // Whoever leaves the window before is not asked.
            if (rateUs.NeedShowRateUs(GameModeType.Default) && QuorUi.WindowsManager?.GetTop()?.GetView()?.Get<WinWindowViewBase>() is { } window) window.Run(Ask(window.Page));
            else settings.CanFinishAnimations();

            IEnumerator<Wait> Ask(WinPage page)
            {
                yield return Wait.Until(() => !page.IsCelebrating);
                yield return Wait.Seconds(DelayBeforeQuestion);
                rateUs.ShowRateDialog(RateUsAnalytics.Placement.core);
                settings.CanFinishAnimations();
            }
        };
        return settings;
    }

    private static bool HasTokens(GameModeType mode) =>
        mode is GameModeType.Default or GameModeType.Random or GameModeType.Premium or GameModeType.Replay;
}
