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

    /// <summary>Counts how often its levels were begun.</summary>
    public virtual Counters OpenCounter => Counters.DefaultLevelOpenCount;

    /// <summary>Counts how often its levels were won.</summary>
    public virtual Counters CompleteCounter => Counters.DefaultLevelCompleteCount;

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

    /// <summary>Whether its levels were won before.</summary>
    public virtual bool IsRepeat => false;

    /// <summary>Whether it is played with lives where the game has them, not against the clock.</summary>
    public virtual bool HasLives => true;

    /// <summary>Whether tokens can be won in its levels.</summary>
    public bool HasTokens => IsRegular && !IsLesson;

    /// <summary>All modes that were made.</summary>
    public static IEnumerable<GameMode> All => Known.Value?.Values ?? Enumerable.Empty<GameMode>();

    public static GameMode Of(GameModeType mode) => Known.Value?.GetValueOrDefault(mode) ?? Unknown;

    /// <summary>Until when a level waits for the player that was begun now.</summary>
    public virtual DateTime KeptUntil(DateTime now) => now.AddDays(30);

    /// <summary>A saved number may belong to a mode that is no more.</summary>
    private sealed class UnknownMode : GameMode;
}
