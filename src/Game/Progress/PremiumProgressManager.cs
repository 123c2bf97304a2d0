namespace Twinsight.Game;

/// <summary>Remembers which premium levels are open, paid for and won.</summary>
public sealed class PremiumProgressManager(LevelsContent levelsContent, IDataService dataService) : IProgressManager
{
    /// <summary>How far a premium level has come; a locked one has none of these.</summary>
    public enum ProgressStatus { Available = 1, Purchased = 2, Completed = 3 }

    /// <summary>The level that the player chose.</summary>
    public Level? Actual { get; private set; }

    public Level? First => levelsContent.PremiumLevelsAvailable ? Levels?.levels?.FirstOrDefault() : null;

    public Levels? Levels => levelsContent.PremiumLevels;

    // The key has been misspelt from the beginning.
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

    /// <summary>Raises a level's status; it never sinks.</summary>
    public void UpdateStatus(Level level, ProgressStatus status)
    {
        if (!Has(level.Id, status)) dataService.SetInt(GetKey(level), (int)status);
    }

    /// <summary>The first premium level that is not the one given, or null.</summary>
    public Level? GetNextActual(Level? level) => level == null ? null : Levels?.levels?.Find(l => !l.Equals(level));

    private bool Has(string levelUrl, ProgressStatus status) => dataService.GetInt(GetKey(levelUrl)) >= (int)status;
}
