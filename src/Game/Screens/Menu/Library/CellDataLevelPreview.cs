namespace Twinsight.Game;

/// <summary>The data of a level's cell in a menu.</summary>
public sealed class CellDataLevelPreview
{
    public enum CellState { Completed, Current, Locked }

    public required Level Level { get; init; }

    public CellState State { get; set; }

    /// <summary>Whether the cell has to animate a recent change, which happens once.</summary>
    public bool HasPendingAnimation => LevelCompletedJustNow || PrevLevelCompletedJustNow || OldToken != null;

    /// <summary>Whether the level was won in the game just before this menu. The cell celebrates the win once.</summary>
    public bool LevelCompletedJustNow { get; set; }

    /// <summary>Whether the previous level was won in the game just before this menu. The cell then shows once how this level opens.</summary>
    public bool PrevLevelCompletedJustNow { get; set; }

    /// <summary>Whether that win also completed a stage. The lock of the next stage is opened first.</summary>
    public bool PrevStageCompletedJustNow { get; init; }

    /// <summary>Whether the level needs no payment; false for a premium level that is not paid for yet.</summary>
    public bool IsPurchased { get; set; }

    /// <summary>The price of a premium level in coins; 0 if coins are not used.</summary>
    public int Price { get; init; }

    /// <summary>Whether a click on the level has an effect after it was won.</summary>
    public bool IsReplayable { get; init; }

    /// <summary>The completed part of an interrupted level, from 0 to 1.</summary>
    public float LevelProgress { get; init; }

    /// <summary>Whether the picture needs keys to open.</summary>
    public bool IsPaintpairMode { get; init; }

    /// <summary>The number of keys on the picture.</summary>
    public int KeysCurrent { get; set; }

    public int KeysTotal { get; init; }

    public int NeedKeys => KeysTotal - KeysCurrent;

    /// <summary>Whether the picture is shown in colour.</summary>
    public bool IsColored => State == CellState.Completed || this is { State: CellState.Current, IsPurchased: true, NeedKeys: <= 0 };

    /// <summary>Whether the level is shown as locked at first, and then opens with an animation.</summary>
    public bool IsClosedAtFirst => PrevLevelCompletedJustNow && NeedKeys <= 0;

    /// <summary>Whether the picture is in colour from the start, without an animation.</summary>
    public bool IsColoredAtFirst => IsColored && !IsClosedAtFirst;

    /// <summary>Whether this is the next level of the ladder, even if keys are missing.</summary>
    public bool IsActiveLevel { get; init; }

    /// <summary>Whether the cell can be pressed.</summary>
    public bool IsInteractable { get; init; } = true;

    /// <summary>Whether a hand points at the picture.</summary>
    public bool ShowTutorialFinger { get; init; }

    /// <summary>The medal with which the level was won.</summary>
    public TokenType Token { get; init; }

    /// <summary>The previous medal, if the player hasn't seen the better one in a menu yet; otherwise null.</summary>
    public TokenType? OldToken { get; set; }

    /// <summary>The medal shown before any animation. A level's first medal needs none, because the player saw it after the win.</summary>
    public TokenType InitialToken => LevelCompletedJustNow || OldToken is null or TokenType.None ? Token : OldToken.Value;

    public static TokenType TokenOf(Level level, bool isWon) => isWon && ComboHelper.IsEnabled ? ComboHelper.GetLevelToken(level) : TokenType.None;

    public static TokenType? OldTokenOf(Level level, bool isWon) =>
        isWon && ComboHelper.IsEnabled && ComboHelper.NeedShowUpdateTokenAnimation(level) ? ComboHelper.TokenForUpdateAnimationNotSafe(level).Old : null;

    /// <summary>Marks the recent changes as shown, when the cell has started to animate them.</summary>
    public void ClearPendingAnimation()
    {
        if (OldToken != null) ComboHelper.TokenUpdateAnimationShown(Level);
        (LevelCompletedJustNow, PrevLevelCompletedJustNow, OldToken) = (false, false, null);
    }
}
