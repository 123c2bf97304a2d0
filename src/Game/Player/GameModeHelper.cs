namespace Twinsight.Game;

/// <summary>Returns which rules apply in a game mode with the current settings.</summary>
public static class GameModeHelper
{
    public static bool IsLivesGameMode(GameModeType mode) => DevicePrefsManager.IsLivesMode && GameMode.Of(mode).HasLives;

    /// <inheritdoc cref="GameMode.IsRegular"/>
    public static bool IsRegularGameMode(GameModeType mode) => GameMode.Of(mode).IsRegular;

    public static bool IsComboAllowedInGameMode(GameModeType mode) => ComboHelper.IsEnabled && DevicePrefsManager.IsLivesMode && GameMode.Of(mode).HasTokens;
}
