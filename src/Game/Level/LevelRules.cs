/*
 * Chooses the rules in two steps: a mode without lives gets the timer rules, and only for a mode
 * with lives does the combo check decide between combo and plain lives.
 */
namespace Twinsight.Game;

/// <summary>Creates the rules for a game mode.</summary>
public sealed class LevelRules(
    GameplaySettings settings,
    GameplaySettingsProvider gameplay,
    TimerManager timers,
    LevelProgressProvider progress,
    VibrationController vibration,
    IComboEventsDispatcher combo)
{
    public ICoreController For(GameModeType mode) => !GameModeHelper.IsLivesGameMode(mode)
        ? new TimerCoreController(settings, gameplay, timers, progress, vibration)
        : GameModeHelper.IsComboAllowedInGameMode(mode)
            ? new ComboCoreController(gameplay, timers, progress, combo)
            : new LivesCoreController(gameplay, timers, progress);
}
