namespace Twinsight.Game;

/// <summary>A level as a menu shows it in one of its cells.</summary>
public sealed class CellDataLevelPreview
{
    public enum CellState { Completed, Current, Locked }

    public required Level Level { get; init; }

    public CellState State { get; set; }

    /// <summary>Whether something happened that the cell shows once.</summary>
    public bool HasNews => LevelCompletedJustNow || PrevLevelCompletedJustNow || OldToken != null;

    /// <summary>The level was won in the game that led back to the menu. The cell celebrates that once.</summary>
    public bool LevelCompletedJustNow { get; set; }

    /// <summary>The level before this one was, so this one is opened before the player's eyes, once.</summary>
    public bool PrevLevelCompletedJustNow { get; set; }

    /// <summary>With that a stage was done: the next one's lock is opened first.</summary>
    public bool PrevStageCompletedJustNow { get; init; }

    /// <summary>Off for a premium level that is still to be paid for.</summary>
    public bool IsPurchased { get; set; }

    /// <summary>What that one costs, in coins; 0 where nothing is paid with them.</summary>
    public int Price { get; init; }

    /// <summary>Whether a click on the won level does something.</summary>
    public bool IsReplayable { get; init; }

    /// <summary>How much of a begun level is done, 0 to 1.</summary>
    public float LevelProgress { get; init; }

    /// <summary>Whether the picture has to be opened with keys.</summary>
    public bool IsPaintpairMode { get; init; }

    /// <summary>The keys that lie on the picture.</summary>
    public int KeysCurrent { get; set; }

    public int KeysTotal { get; init; }

    public int NeedKeys => KeysTotal - KeysCurrent;

    /// <summary>Whether the picture is seen in its colours.</summary>
    public bool IsColored => State == CellState.Completed || this is { State: CellState.Current, IsPurchased: true, NeedKeys: <= 0 };

    /// <summary>Whether the level is still shown as it was before it could be played, until it opens before the player's eyes.</summary>
    public bool IsClosedAtFirst => PrevLevelCompletedJustNow && NeedKeys <= 0;

    /// <summary>Whether the picture comes into view in its colours.</summary>
    public bool IsColoredAtFirst => IsColored && !IsClosedAtFirst;

    /// <summary>Whether this is the player's place on the ladder, keys or not.</summary>
    public bool IsActiveLevel { get; init; }

    /// <summary>Whether the cell can be pressed.</summary>
    public bool IsInteractable { get; init; } = true;

    /// <summary>Whether a hand points at the picture.</summary>
    public bool ShowTutorialFinger { get; init; }

    /// <summary>What the level was won with.</summary>
    public TokenType Token { get; init; }

    /// <summary>What it had been won with before, when the player has not seen the better token yet.</summary>
    public TokenType? OldToken { get; set; }

    /// <summary>The token that lies on the picture when it comes into view. A level's first one was seen after the win.</summary>
    public TokenType TokenAtFirst => LevelCompletedJustNow || OldToken is null or TokenType.None ? Token : OldToken.Value;

    public static TokenType TokenOf(Level level, bool isWon) => isWon && ComboHelper.IsEnabled ? ComboHelper.GetLevelToken(level) : TokenType.None;

    public static TokenType? OldTokenOf(Level level, bool isWon) =>
        isWon && ComboHelper.IsEnabled && ComboHelper.NeedShowUpdateTokenAnimation(level) ? ComboHelper.TokenForUpdateAnimationNotSafe(level).Old : null;

    /// <summary>The cell has begun to show what happened.</summary>
    public void ForgetNews()
    {
        if (OldToken != null) ComboHelper.TokenUpdateAnimationShown(Level);
        (LevelCompletedJustNow, PrevLevelCompletedJustNow, OldToken) = (false, false, null);
    }
}
