namespace Twinsight.Game;

/// <summary>Keeps what is placed in each picture that is not finished; every change is saved at once.</summary>
public sealed class LevelDataProvider
{
    private readonly LevelsDataContainer _data = BinaryDataManager.GetLevelsDataContainer();
    private readonly EndedPlay _ended = new("pieces_ended");

    public LevelDataProvider()
    {
        if (_ended.Record is { } ended) Clear(ended);
    }

    private Dictionary<int, LevelDataModel> Levels => _data.LevelsData ??= [];

    /// <summary>The record of a picture. A new one is kept from its first save on.</summary>
    public LevelDataModel GetLevelData(int levelId) => Levels.GetValueOrDefault(levelId) ?? new LevelDataModel { Id = levelId };

    public void SaveLevelData(LevelDataModel level)
    {
        _ended.Forget(level.Id);
        Levels[level.Id] = level;
        BinaryDataManager.SetLevelsDataContainer(_data);
    }

    /// <summary>Forgets a picture that was put together, which then begins anew. All that this has brought is saved with it.</summary>
    public void Clear(int levelId)
    {
        _ended.Note(levelId);
        App.Current.Preferences.Save();
        Remove(levelId);
    }

    private void Remove(int levelId)
    {
        if (Levels.Remove(levelId)) BinaryDataManager.SetLevelsDataContainer(_data);
    }
}
