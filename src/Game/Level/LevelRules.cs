namespace Twinsight.Game;

/// <summary>Finds the rules by which a mode is played.</summary>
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
