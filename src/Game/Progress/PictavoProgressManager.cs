using System.Globalization;

namespace Twinsight.Game;

/// <summary>Walks through the pictures of the picture-pieces game, and begins anew after the last.</summary>
public sealed class PictavoProgressManager(IDataProvider dataProvider, LevelsContent levelsContent, PaintpairHelper paintpairHelper) : IProgressManager
{
    private const string CountKey = "twinsight_paintpair_completed_level", DoneKey = "PictavoProgressManager_progress_";

    /// <summary>What is placed in the pictures that are not finished.</summary>
    public LevelDataProvider Saves { get; } = new();

    /// <summary>How many pictures were completed in their order.</summary>
    public int CompletedLevelsCount
    {
        get => dataProvider.GetValue(CountKey, 0);
        set => dataProvider.SetValue(CountKey, value);
    }

    public Level? Actual => GetLevelByIndex(CompletedLevelsCount);

    public Level? First => ArtLevels.FirstOrDefault();

    private List<Level> ArtLevels => levelsContent.ArtLevels?.levels ?? [];

    public Level? GetLevelByIndex(int index)
    {
        var levels = ArtLevels;
        if (index < levels.Count) return levels[index];
        if (levels.Count < 2) return null;
        // The first picture explains the game, so it does not come again.
        int place = index % (levels.Count - 1);
        return levels[place == 0 ? levels.Count - 1 : place];
    }

    /// <summary>What is placed in a picture. Its file lies in a folder whose name is a number, under which that is saved; null without one.</summary>
    public LevelDataModel? FindData(Level level)
    {
        var folders = level.ContentUrl.Split('/');
        return folders.Length >= 2 && int.TryParse(folders[^2], NumberStyles.None, CultureInfo.InvariantCulture, out int id) ? Saves.GetLevelData(id) : null;
    }

    public bool IsBegun(Level level) => FindData(level)?.Progress is > 0 and < 1;

    /// <summary>Whether the player is past a picture: it was put together, or could not be played.</summary>
    public bool IsCompleted(string levelId) => dataProvider.GetValue(DoneKey + levelId, 0) > 0;

    /// <summary>Puts a maker on a place in the order.</summary>
    public void CompleteLevelForCheatsPanel(int count) => CompletedLevelsCount = count;

    /// <param name="level">The picture.</param>
    /// <param name="isProgressionLevel">Whether it was next in the order.</param>
    /// <param name="isCompletedJustNow">Whether it was not complete before.</param>
    /// <param name="withError">Whether it is only passed over, because it can't be played. That earns no keys.</param>
    public void CompleteLevel(Level level, bool isProgressionLevel, bool isCompletedJustNow, bool withError)
    {
        if (!withError) paintpairHelper.ReceiveKeysFromPictavoLevel();
        if (isProgressionLevel && isCompletedJustNow) CompletedLevelsCount++;
        dataProvider.SetValue(DoneKey + level.Id, 1);
    }
}
