namespace Twinsight.TodaysGoals;

/// <summary>Opens the packs of secret levels to other parts of a game. Nothing is downloaded for that.</summary>
public static class GoalPackContents
{
    private static readonly QvrResourceManager Reader = new();

    /// <summary>Whether the pack is there from which the player gets his secret level.</summary>
    public static bool IsActualPackDownloaded(this TodaysGoalsController goals) =>
        goals.LevelsProvider.Initialized.HasCome && goals.Packages.IsPackageExist(goals.LevelsProvider.Data.ActualSequence);

    /// <summary>A document of a pack, by the pack's number; empty when either is missing.</summary>
    public static string GetResourceString(this TodaysGoalsController goals, int sequence, string fileName) =>
        goals.Packages.FileOf(sequence) is { } file ? Reader.GetResourceString(file, fileName) : "";

    /// <summary>The same as it stands; null when either is missing.</summary>
    public static byte[]? GetResourceBytes(this TodaysGoalsController goals, int sequence, string assetName) =>
        goals.Packages.FileOf(sequence) is { } file ? Reader.GetResourceBytes(file, assetName) : null;
}
