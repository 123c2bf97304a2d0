using System.Globalization;

namespace Twinsight.Game;

/// <summary>Manages the order of pictures in the picture-pieces game, which repeats after the last picture.</summary>
public sealed class PictavoProgressManager(IDataProvider dataProvider, LevelsContent levelsContent, PaintpairHelper paintpair) : IProgressManager
{
    private const string CountKey = "twinsight_paintpair_completed_level", DoneKey = "PictavoProgressManager_progress_";

    /// <summary>The progress in unfinished pictures.</summary>
    public LevelDataProvider SavedLevels { get; } = new();

    /// <summary>The number of pictures completed in the regular order.</summary>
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
        // The first picture is the tutorial, so it is not repeated.
        int place = index % (levels.Count - 1);
        return levels[place == 0 ? levels.Count - 1 : place];
    }

    /// <summary>Returns the progress of a picture. Its id is the number of the folder that contains the picture's file; null if there is no number.</summary>
    public LevelDataModel? FindData(Level level)
    {
        var folders = level.ContentUrl.Split('/');
        return folders.Length >= 2 && int.TryParse(folders[^2], NumberStyles.None, CultureInfo.InvariantCulture, out int id)
            ? SavedLevels.GetLevelData(id)
            : null;
    }

    public bool IsStarted(Level level) => FindData(level)?.Progress is > 0 and < 1;

    /// <summary>Whether the picture was completed, or skipped because it could not be played.</summary>
    public bool IsCompleted(string levelId) => dataProvider.GetValue(DoneKey + levelId, 0) > 0;

    /// <summary>Sets the player's position in the order of pictures. For developers.</summary>
    public void CompleteLevelForCheatsPanel(int count) => CompletedLevelsCount = count;

    /// <param name="level">The completed picture.</param>
    /// <param name="isProgressionLevel">Whether the picture was the next one in the regular order.</param>
    /// <param name="isCompletedJustNow">Whether the picture was completed for the first time.</param>
    /// <param name="withError">Whether the picture is skipped because it can't be played. The player then gets no keys.</param>
    public void CompleteLevel(Level level, bool isProgressionLevel, bool isCompletedJustNow, bool withError)
    {
        if (!withError) paintpair.ReceiveKeysFromPictavoLevel();
        if (isProgressionLevel && isCompletedJustNow) CompletedLevelsCount++;
        dataProvider.SetValue(DoneKey + level.Id, 1);
    }
}
