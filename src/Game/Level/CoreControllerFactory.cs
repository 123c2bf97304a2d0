/*
 * Builds new rules on each call from the mode's answers to two checks, lives and then combo.
 */
namespace Twinsight.Game;

/// <summary>Creates the rules for a game mode.</summary>
public sealed class CoreControllerFactory(
    GameplaySettings settings,
    GameplaySettingsProvider gameplaySettings,
    TimerManager timers,
    LevelProgressProvider levelProgress,
    VibrationController vibration,
    IComboEventsDispatcher combo)
{
    /// <summary>
    /// Lives are checked first, so a mode without them gets the timer rules even if it allows a
    /// combo.
    /// </summary>
    public ICoreController Create(GameModeType mode) => !GameModeHelper.IsLivesGameMode(mode)
        ? new TimerCoreController(settings, timers, levelProgress, vibration)
        : GameModeHelper.IsComboAllowedInGameMode(mode)
            ? new ComboCoreController(gameplaySettings, timers, levelProgress, combo)
            : new LivesCoreController(gameplaySettings, timers, levelProgress);
}
