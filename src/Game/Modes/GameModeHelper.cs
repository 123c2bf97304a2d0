namespace Twinsight.Game;

/// <summary>Which rules and which windows go with a mode.</summary>
public static class GameModeHelper
{
    private const float DelayBeforeQuestion = 0.5f;

    public static bool IsLivesGameMode(GameModeType mode) => DevicePrefsManager.IsLivesMode && mode switch
    {
        GameModeType.Daily => DevicePrefsManager.IsDcLivesMode,
        GameModeType.LiveOps => DevicePrefsManager.IsLoLivesMode,
        _ => mode < GameModeType.Pictavo,
    };

    /// <summary>Whether the mode belongs to the game itself, not to one of its events.</summary>
    public static bool IsRegularGameMode(GameModeType mode) => mode == GameModeType.Tutorial || HasTokens(mode);

    public static bool IsComboAllowedInGameMode(GameModeType mode) => ComboHelper.IsEnabled && DevicePrefsManager.IsLivesMode && HasTokens(mode);

    /// <summary>What a win window is opened with: before its buttons come, the player may be asked for a rating.</summary>
    public static WinWindowSettings GetWinWindowSettings()
    {
        var settings = new WinWindowSettings();
        settings.WidgetsAnimationCompleteAction = () =>
        {
            var rateUs = ProjectContext.GetInstance<RateUsProjectController>();
            if (rateUs?.NeedShowRateUs(GameModeType.Default) != true) settings.CanFinishAnimations();
            else ProjectContext.Require<ZentHelper>().DelayedStart(() =>
            {
                rateUs.ShowRateDialog(RateUsAnalytics.Placement.core);
                settings.CanFinishAnimations();
            }, DelayBeforeQuestion);
        };
        return settings;
    }

    private static bool HasTokens(GameModeType mode) =>
        mode is GameModeType.Default or GameModeType.Random or GameModeType.Premium or GameModeType.Replay;
}
