namespace Twinsight.Game;

/// <summary>Keeps one list from the content server up to date in the data folder, and downloads it only when its version has changed.</summary>
public abstract class DownloaderBase(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
{
    /// <summary>The version of the local copy, or -1000 when there is none that can be used.</summary>
    public int GetVersion(Uid uid) => throw new NotImplementedException();

    public void SetVersion(Uid uid, int version) => throw new NotImplementedException();
}

/// <summary>Keeps a catalogue of levels up to date.</summary>
public abstract class ContentDownloaderBase(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : DownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager)
{
    /// <summary>Answers always and once: with the newest catalogue that can be had, which may have no levels.</summary>
    /// <param name="alwaysUpdate">Whether to download it also when the version is the same.</param>
    /// <param name="timeOut">In seconds.</param>
    public void LoadLevels(Action<Levels> onComplete, bool alwaysUpdate, int timeOut) => throw new NotImplementedException();
}

/// <summary>Keeps the lists of preview packages up to date, one for colour and one for grey.</summary>
public abstract class PreviewPacksInfoDownloaderBase(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : DownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager)
{
    /// <summary>Answers always and once: with the newest list that can be had, or null.</summary>
    public void LoadPreviewPacksInfo(Action<PreviewPacksInfo?> onComplete, bool alwaysUpdate, int timeOut, bool color) => throw new NotImplementedException();

    /// <summary>Reads the local copy.</summary>
    public void GetPreviewPacksInfoFromLocal(Action<PreviewPacksInfo?> action, Action? onSuccess, Action? onError, bool color) => throw new NotImplementedException();
}
