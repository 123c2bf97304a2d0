namespace Twinsight.Game;

/// <summary>Remembers which premium levels are open, paid for and won.</summary>
public sealed class PremiumProgressManager(LevelsContent levelsContent, IDataService dataService) : IProgressManager
{
    /// <summary>How far a premium level has come; a locked one has none of these.</summary>
    public enum ProgressStatus { Available = 1, Purchased = 2, Completed = 3 }

    /// <summary>The level that the player chose.</summary>
    public Level? Actual { get; private set; }

    public Level? First => throw new NotImplementedException();

    public Levels? Levels => levelsContent.PremiumLevels;

    public static string GetKey(Level level) => throw new NotImplementedException();

    public static string GetKey(string levelUrl) => throw new NotImplementedException();

    public void SetCurrentLevel(Level? level) => Actual = level;

    public bool IsUnlocked(Level level) => throw new NotImplementedException();

    public bool IsPurchased(Level level) => throw new NotImplementedException();

    public bool IsCompleted(Level level) => throw new NotImplementedException();

    public bool IsCompleted(string levelUrl) => throw new NotImplementedException();

    public void UnlockLevel(Level level) => throw new NotImplementedException();

    public void PurchaseLevel(Level level) => throw new NotImplementedException();

    public void CompleteLevel(Level level) => throw new NotImplementedException();

    /// <summary>Raises a level's status; it never sinks.</summary>
    public void UpdateStatus(Level level, ProgressStatus status) => throw new NotImplementedException();

    public Level? GetNextActual(Level? level) => throw new NotImplementedException();
}
