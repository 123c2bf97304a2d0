namespace Twinsight.Game;

/// <summary>Has the next levels ready before the player comes to them, and clears away those that are done.</summary>
public sealed class PreloadController(
    PreloadSettings settings,
    DownloadLevelController downloadLevelController,
    GameEventSystem eventSystem,
    Pictavo.PictavoEventSystem artEventSystem,
    DifficultySelectorProgressManager difficultySelectorProgressManager,
    DefaultProgressManager defaultProgressManager,
    IDataService dataService,
    FileSaverManager fileSaver,
    PremiumProgressManager premiumProgressManager,
    PictavoProgressManager pictavoProgressManager,
    PaintpairHelper paintpairHelper)
{
    public void Initialize() => throw new NotImplementedException();

    /// <summary>Takes a new catalogue, and fetches what the player needs next of it.</summary>
    public void OnUpdateJsonContent(LevelsContent levelsContent) => throw new NotImplementedException();

    /// <summary>How many levels lie on the disk.</summary>
    public int GetDownloadLevelsCount() => throw new NotImplementedException();

    public int GetCountLevelsToDownload() => throw new NotImplementedException();

    /// <summary>Whether the level's archive lies on the disk.</summary>
    public bool Exist(Level level) => throw new NotImplementedException();

    public bool ExistZip(string levelUrl) => throw new NotImplementedException();

    /// <summary>Whether the level lies on the disk as the catalogue has it now; an older one is deleted.</summary>
    public bool IsExistActualVersion(Level level) => throw new NotImplementedException();

    public PreloadState GetPreloadState(Level level) => throw new NotImplementedException();

    /// <summary>How much of the level has come, from 0 to 1.</summary>
    public float GetProgress(Level level) => throw new NotImplementedException();

    public LevelState GetLevelState(Level? level) => throw new NotImplementedException();

    public void PreloadLevel(Level level) => throw new NotImplementedException();

    /// <summary>How many levels are on their way.</summary>
    public int GetActualTaskCount() => throw new NotImplementedException();

    /// <summary>Deletes what was unpacked of a level, and its archive when asked to.</summary>
    public void DeleteLevelContent(Level level, bool needDeleteLevelFile) => throw new NotImplementedException();

    public bool IsCompleted(Level level) => throw new NotImplementedException();
}

/// <summary>What is known about a level's archive.</summary>
public sealed class PreloadState(bool exist, bool isLoading)
{
    /// <summary>Whether it lies on the disk.</summary>
    public bool Exist { get; set; } = exist;

    /// <summary>Whether it is on its way, or waits for that.</summary>
    public bool IsLoading { get; set; } = isLoading;

    /// <summary>How often it could not be had.</summary>
    public int ErrorIterator { get; set; }
}

/// <summary>Whether a level can be played.</summary>
public enum LevelState
{
    /// <summary>It lies on the disk.</summary>
    Available,
    /// <summary>It is on its way.</summary>
    Download,
    /// <summary>Neither of them.</summary>
    Null,
}
