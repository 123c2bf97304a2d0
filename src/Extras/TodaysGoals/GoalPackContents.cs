namespace Twinsight.TodaysGoals;

/// <summary>Gives other parts of a game access to the packages of secret levels. Nothing is downloaded.</summary>
public static class GoalPackContents
{
    private static readonly QvrResourceManager _packages = new();

    /// <summary>Whether the package with the player's current secret level is downloaded.</summary>
    public static bool IsActualPackDownloaded(this TodaysGoalsController goals) =>
        goals.LevelsProvider.Initialized.HasHappened && goals.Packages.IsPackageExist(goals.LevelsProvider.Data.ActualSequence);

    /// <summary>Returns a text file of a package, by the package's number; empty if either is missing.</summary>
    public static string GetResourceString(this TodaysGoalsController goals, int sequence, string fileName) =>
        goals.Packages.FileOf(sequence) is { } file ? _packages.GetResourceString(file, fileName) : "";

    /// <summary>Returns a file of a package as bytes, by the package's number; null if either is missing.</summary>
    public static byte[]? GetResourceBytes(this TodaysGoalsController goals, int sequence, string assetName) =>
        goals.Packages.FileOf(sequence) is { } file ? _packages.GetResourceBytes(file, assetName) : null;
}
