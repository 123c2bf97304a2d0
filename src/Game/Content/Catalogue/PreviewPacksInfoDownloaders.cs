namespace Twinsight.Game;

/// <summary>Keeps the two lists of preview packages up to date, one for colour and one for grey.</summary>
public abstract class PreviewPacksInfoDownloaderBase(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver,
    QvrResourceManager qvrResourceManager, DataTypes colorType, DataTypes grayType, string? assetName)
    : DownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager)
{
    private const int Priority = 1000;

    /// <summary>Answers always and once: with the newest list that can be had, or null.</summary>
    /// <param name="alwaysUpdate">Whether to download it also when the version is the same.</param>
    /// <param name="timeOut">In seconds.</param>
    public void LoadPreviewPacksInfo(Action<PreviewPacksInfo?> onComplete, bool alwaysUpdate, int timeOut, bool color) =>
        Load(color ? colorType : grayType, assetName, Priority, onComplete, alwaysUpdate, timeOut,
            static info => !info.Packs.Exists(static pack => pack.Levels.Count > 0));

    /// <summary>The local copy, or null as long as none has come: before the first answer that is no fault.</summary>
    public PreviewPacksInfo? GetPreviewPacksInfoFromLocal(bool color)
    {
        var type = color ? colorType : grayType;
        return HasLocal(type) ? GetObjectFromLocalQvr<PreviewPacksInfo>(type, assetName) : null;
    }
}

/// <summary>Keeps the lists of preview packages up to date.</summary>
public sealed class QvrPreviewPacksInfoDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : PreviewPacksInfoDownloaderBase(queue, data, analytics, paths, packages, DataTypes.ColorPreviewPacksInfoQvr, DataTypes.GrayPreviewPacksInfoQvr,
        "preview_packs");

/// <summary>Keeps the lists of preview packages up to date, from a server that gives them out as plain JSON.</summary>
public sealed class JsonPreviewPacksInfoDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : PreviewPacksInfoDownloaderBase(queue, data, analytics, paths, packages, DataTypes.ColorPreviewPacksInfoJson, DataTypes.GrayPreviewPacksInfoJson, null);
