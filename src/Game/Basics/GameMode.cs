namespace Twinsight.Game;

/// <summary>The properties of one game mode that the rest of the game needs. Ask these instead of comparing modes.</summary>
/// <remarks>The constructor registers the mode. The default values are those of the main ladder.</remarks>
public abstract class GameMode
{
    private static readonly PerApp<Dictionary<GameModeType, GameMode>> Registered = new();
    private static readonly GameMode Unknown = new UnknownMode();

    /// <param name="shortName">The name of the mode in analytics.</param>
    protected GameMode(GameModeType mode, string shortName)
    {
        (Mode, ShortName) = (mode, shortName);
        (Registered.Value ??= [])[mode] = this;
    }

    private GameMode() => ShortName = "";

    public GameModeType Mode { get; }

    public string ShortName { get; }

    /// <summary>Which of the program's two games the mode belongs to.</summary>
    public virtual GameType Game => GameType.Twinsight;

    /// <summary>The key of the counter for levels started in this mode.</summary>
    public virtual string OpenCounter => $"{Mode}LevelOpenCount";

    /// <summary>The key of the counter for levels won in this mode.</summary>
    public virtual string CompleteCounter => $"{Mode}LevelCompleteCount";

    /// <summary>The key of the saved round number, for modes that repeat the same levels in rounds with separate counters; null for other modes.</summary>
    public virtual string? RoundKey => null;

    /// <summary>Whether the mode is part of the regular game, not of an event.</summary>
    public virtual bool IsRegular => true;

    /// <summary>Whether the mode is a tutorial. During a tutorial the game shows no ads, offers or other extras.</summary>
    public virtual bool IsTutorial => false;

    /// <summary>Whether each level of the mode is bought separately.</summary>
    public virtual bool IsPremium => false;

    /// <summary>Whether a win advances the player on the main ladder.</summary>
    public virtual bool IsLadder => false;

    /// <summary>Whether the player returns to the place where the level was chosen after a win, instead of the next level of the ladder.</summary>
    public bool IsOutsideLadder => !IsLadder && !IsTutorial;

    /// <summary>Whether the mode replays levels that were already won.</summary>
    public virtual bool IsRepeat => false;

    /// <summary>Whether the mode uses lives, where the game has lives, instead of a timer.</summary>
    public virtual bool HasLives => true;

    /// <summary>Whether medals can be won in the levels of this mode.</summary>
    public bool HasTokens => IsRegular && !IsTutorial;

    /// <summary>The levels to preload while a level of this mode is played, the next one first.</summary>
    public virtual IEnumerable<Level> LevelsToPreload => [];

    /// <summary>All registered modes.</summary>
    public static IEnumerable<GameMode> All => Registered.Value?.Values ?? Enumerable.Empty<GameMode>();

    public static GameMode Of(GameModeType mode) => Registered.Value?.GetValueOrDefault(mode) ?? Unknown;

    /// <summary>Returns the time until which progress in a level started at <paramref name="now"/> is kept.</summary>
    public virtual DateTime GetProgressExpiration(DateTime now) => now.AddDays(30);

    /// <summary>Returns the key under which differences found and medals won in a level are saved. Each mode has its own.</summary>
    /// <remarks>The oldest modes use only the level's id: they either have levels of their own, or replay levels for the same medal.</remarks>
    public string GetSaveKey(Level level) => Mode <= GameModeType.Pictavo ? level.Id : $"{level.Id}#{Mode}";

    /// <summary>Stands in for a mode that no longer exists but whose number is still in saved data.</summary>
    private sealed class UnknownMode : GameMode;
}
