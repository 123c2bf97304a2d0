namespace Twinsight.Game;

/// <summary>Keeps what is placed in each picture that is not finished; every change is saved at once.</summary>
public sealed class LevelDataProvider
{
    private readonly LevelsDataContainer _data = BinaryDataManager.GetLevelsDataContainer();

    private Dictionary<int, LevelDataModel> Levels => _data.LevelsData ??= [];

    /// <summary>The record of a picture. A new one is kept from its first save on.</summary>
    public LevelDataModel GetLevelData(int levelId) => Levels.GetValueOrDefault(levelId) ?? new LevelDataModel { Id = levelId };

    public void SaveLevelData(LevelDataModel level)
    {
        Levels[level.Id] = level;
        BinaryDataManager.SetLevelsDataContainer(_data);
    }

    /// <summary>Forgets a picture, which then begins anew.</summary>
    public void Clear(int levelId)
    {
        if (Levels.Remove(levelId)) BinaryDataManager.SetLevelsDataContainer(_data);
    }
}
