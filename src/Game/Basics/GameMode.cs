namespace Twinsight.Game;

/// <summary>One way to play, and what the rest of the game wants to know of it. Each mode answers for itself, so nobody has to compare modes.</summary>
/// <remarks>A mode makes itself known when it is made. What it does not answer is as on the main ladder.</remarks>
public abstract class GameMode
{
    private static readonly PerApp<Dictionary<GameModeType, GameMode>> Known = new();
    private static readonly GameMode Unknown = new UnknownMode();

    /// <param name="shortName">What statistics call it.</param>
    protected GameMode(GameModeType mode, string shortName)
    {
        (Mode, ShortName) = (mode, shortName);
        (Known.Value ??= [])[mode] = this;
    }

    private GameMode() => ShortName = "";

    public GameModeType Mode { get; }

    public string ShortName { get; }

    /// <summary>Which of the program's two games it belongs to.</summary>
    public virtual GameType Game => GameType.Twinsight;

    /// <summary>Under which is saved how often its levels were begun.</summary>
    public virtual string OpenCounter => $"{Mode}LevelOpenCount";

    /// <summary>Under which is saved how often its levels were won.</summary>
    public virtual string CompleteCounter => $"{Mode}LevelCompleteCount";

    /// <summary>Under which the number of the round is saved, where the same levels are played again and again and each round counts by itself.</summary>
    public virtual string? RoundKey => null;

    /// <summary>Whether it belongs to the game itself, not to one of its events.</summary>
    public virtual bool IsRegular => true;

    /// <summary>Whether it teaches the game. The player is spared all that goes on beside the level.</summary>
    public virtual bool IsLesson => false;

    /// <summary>Whether its levels are bought, each by itself.</summary>
    public virtual bool IsPremium => false;

    /// <summary>Whether a win leads the player up the main ladder.</summary>
    public virtual bool IsLadder => false;

    /// <summary>Whether a win leads back to where the level was chosen, not to the ladder's next level.</summary>
    public bool IsBesideLadder => !IsLadder && !IsLesson;

    /// <summary>Whether its levels were won before.</summary>
    public virtual bool IsRepeat => false;

    /// <summary>Whether it is played with lives where the game has them, not against the clock.</summary>
    public virtual bool HasLives => true;

    /// <summary>Whether tokens can be won in its levels.</summary>
    public bool HasTokens => IsRegular && !IsLesson;

    /// <summary>Further levels that are fetched while one of its levels is played, the next one first.</summary>
    public virtual IEnumerable<Level> LevelsAhead => [];

    /// <summary>All modes that were made.</summary>
    public static IEnumerable<GameMode> All => Known.Value?.Values ?? Enumerable.Empty<GameMode>();

    public static GameMode Of(GameModeType mode) => Known.Value?.GetValueOrDefault(mode) ?? Unknown;

    /// <summary>Until when a level waits for the player that was begun now.</summary>
    public virtual DateTime KeptUntil(DateTime now) => now.AddDays(30);

    /// <summary>Under which the player's finds and medals in a level are saved: no mode touches those of another.</summary>
    /// <remarks>The first modes have the level's id alone. Their levels are their own, or are played again for the same medal.</remarks>
    public string RecordOf(Level level) => Mode <= GameModeType.Pictavo ? level.Id : $"{level.Id}#{Mode}";

    /// <summary>A saved number may belong to a mode that is no more.</summary>
    private sealed class UnknownMode : GameMode;
}
