namespace Twinsight.Game;

/// <summary>Saves which pieces are placed in each unfinished picture. Every change is saved immediately.</summary>
public sealed class LevelDataProvider
{
    private readonly LevelsDataContainer _data = BinaryDataManager.GetLevelsDataContainer();
    private readonly FinishedProgressMarker _finishedMarker = new("pieces_ended");

    public LevelDataProvider()
    {
        if (_finishedMarker.RecordId is { } ended) Clear(ended);
    }

    private Dictionary<int, LevelDataModel> Levels => _data.LevelsData ??= [];

    /// <summary>Returns the saved progress of a picture, or a new record that is only stored when it is saved.</summary>
    public LevelDataModel GetLevelData(int levelId) => Levels.GetValueOrDefault(levelId) ?? new LevelDataModel { Id = levelId };

    public void SaveLevelData(LevelDataModel level)
    {
        _finishedMarker.Clear(level.Id);
        Levels[level.Id] = level;
        BinaryDataManager.SetLevelsDataContainer(_data);
    }

    /// <summary>Deletes the progress of a finished picture, and saves everything that the player has won with it.</summary>
    public void Clear(int levelId)
    {
        _finishedMarker.Set(levelId);
        App.Current.Preferences.Save();
        Remove(levelId);
    }

    private void Remove(int levelId)
    {
        if (Levels.Remove(levelId)) BinaryDataManager.SetLevelsDataContainer(_data);
    }
}
