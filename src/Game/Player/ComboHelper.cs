namespace Twinsight.Game;

/// <summary>What a combo is worth, and the best token that the player has for each level.</summary>
public sealed class ComboHelper(
    GameplaySettingsProvider settingsProvider,
    GameModeController gameModeController,
    IQuorAbController abController,
    IDataService dataService,
    EventsCounter eventsCounter,
    LevelProgressProvider levelProgressProvider)
{
    /// <summary>Whether quick finds are worth more.</summary>
    public static bool IsEnabled => throw new NotImplementedException();

    /// <summary>Overrules <see cref="IsEnabled"/> for pictures of screens.</summary>
    public static bool? EnabledForScreenCaster { get; set; }

    /// <summary>What a find is worth: the least, the most, and how much more each time.</summary>
    public static int MultiplierMin => throw new NotImplementedException();
    public static int MultiplierMax => throw new NotImplementedException();
    public static int MultiplierStep => throw new NotImplementedException();

    /// <summary>How many seconds the bar takes to drain, and how many of them less each time.</summary>
    public static float CounterDuration => throw new NotImplementedException();
    public static float CounterStep => throw new NotImplementedException();

    /// <summary>The highest multiplier of the last level.</summary>
    public static int LastBestMultiplier { get; set; }

    public void Initialize() => throw new NotImplementedException();

    /// <summary>The most points that the current level can give.</summary>
    public static int GetMaxPointsForLevel() => throw new NotImplementedException();

    public static int CalculateMaxPointsForLevel(int diffCount) => throw new NotImplementedException();

    /// <summary>The points that silver and gold cost in the current level.</summary>
    public static (int Silver, int Gold) GetCurrentLevelPoints() => throw new NotImplementedException();

    public static TokenType GetTokenType(int points) => throw new NotImplementedException();

    /// <summary>The points that a token costs in the current level.</summary>
    public static int TokenPoints(TokenType type) => throw new NotImplementedException();

    public static TokenType GetLevelToken(Level level) => throw new NotImplementedException();

    public static void SetLevelToken(Level level, TokenType token) => throw new NotImplementedException();

    /// <summary>Gives a level the token that its last play earned, unless it has a better one.</summary>
    public static void UpdateLevelToken(Level level) => throw new NotImplementedException();

    public static void UpdateLevelToken(Level level, TokenType newToken) => throw new NotImplementedException();

    /// <summary>Whether the player has not seen yet that a level's token became better.</summary>
    public static bool NeedShowUpdateTokenAnimation(Level level) => throw new NotImplementedException();

    /// <summary>The old and the new token. Only to be asked for when there is something to show.</summary>
    public static (TokenType Old, TokenType New) TokenForUpdateAnimationNotSafe(Level level) => throw new NotImplementedException();

    public static void TokenUpdateAnimationShown(Level level) => throw new NotImplementedException();

    public static void MigrateTokens(IReadOnlyList<Level> levels) => throw new NotImplementedException();

    /// <summary>Calls back with points, multiplier and fill of the bar in percent, as soon as the level that is beginning is known.</summary>
    public static void RequestInitData(Action<int, int, int> callback) => throw new NotImplementedException();
}

/// <summary>What a level was won with.</summary>
public enum TokenType { None = 0, Bronze = 1, Silver = 2, Gold = 3 }
