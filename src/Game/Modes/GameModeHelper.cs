namespace Twinsight.Game;

/// <summary>Which rules and which windows go with a mode.</summary>
public static class GameModeHelper
{
    /// <summary>Off: no mode is played with lives, whatever else is set.</summary>
    public static bool LivesAllowedInGameVersion { get; set; } = true;

    public static bool IsLivesGameMode(GameModeType mode) => throw new NotImplementedException();

    /// <summary>Whether the mode belongs to the game itself, not to one of its events.</summary>
    public static bool IsRegularGameMode(GameModeType mode) => throw new NotImplementedException();

    public static bool IsComboAllowedInGameMode(GameModeType mode) => throw new NotImplementedException();

    /// <summary>What a win window is opened with: before its buttons come, the player may be asked something.</summary>
    public static WinWindowSettings GetWinWindowSettings() => throw new NotImplementedException();
}
