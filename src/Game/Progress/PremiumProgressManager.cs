namespace Twinsight.Game;

/// <summary>Saves which premium levels are unlocked, purchased and won.</summary>
public sealed class PremiumProgressManager(LevelsContent levelsContent, IDataService dataService) : IProgressManager
{
    /// <summary>The status of a premium level; a locked level has none of these.</summary>
    public enum ProgressStatus { Available = 1, Purchased = 2, Completed = 3 }

    /// <summary>The premium level that the player chose.</summary>
    public Level? Actual { get; private set; }

    public Level? First => levelsContent.PremiumLevelsAvailable ? Levels?.levels?.FirstOrDefault() : null;

    public Levels? Levels => levelsContent.PremiumLevels;

    // The typo is part of saved keys and has to stay.
    public static string GetKey(string levelUrl) => "PremuimProgressManager_progress_" + levelUrl;

    public static string GetKey(Level level) => GetKey(level.Id);

    public void SetCurrentLevel(Level? level) => Actual = level;

    public bool IsUnlocked(Level level) => Has(level.Id, ProgressStatus.Available);

    public bool IsPurchased(Level level) => Has(level.Id, ProgressStatus.Purchased);

    public bool IsCompleted(Level level) => IsCompleted(level.Id);

    public bool IsCompleted(string levelUrl) => Has(levelUrl, ProgressStatus.Completed);

    public void UnlockLevel(Level level) => UpdateStatus(level, ProgressStatus.Available);

    public void PurchaseLevel(Level level) => UpdateStatus(level, ProgressStatus.Purchased);

    public void CompleteLevel(Level level)
    {
        UpdateStatus(level, ProgressStatus.Completed);
        ComboHelper.UpdateLevelToken(level);
    }

    /// <summary>Raises the status of a level; never lowers it.</summary>
    public void UpdateStatus(Level level, ProgressStatus status)
    {
        if (!Has(level.Id, status)) dataService.SetInt(GetKey(level), (int)status);
    }

    /// <summary>Returns the first premium level other than the given one, or null.</summary>
    public Level? GetNextActual(Level? level) => level == null ? null : Levels?.levels?.Find(l => !l.Equals(level));

    private bool Has(string levelUrl, ProgressStatus status) => dataService.GetInt(GetKey(levelUrl)) >= (int)status;
}
