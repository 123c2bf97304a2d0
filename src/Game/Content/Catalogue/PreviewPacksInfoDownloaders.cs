namespace Twinsight.Game;

/// <summary>Downloads the two lists of preview packages, one with coloured and one with grey previews, when they have changed.</summary>
public abstract class PreviewPacksInfoDownloaderBase(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths,
    QvrResourceManager packages, DataTypes colorType, DataTypes grayType, string? assetName)
    : DownloaderBase(downloadQueue, dataService, analytics, paths, packages)
{
    private const int Priority = 1000;

    /// <summary>Passes the newest available list to the callback, or null if there is none. The callback is always called exactly once.</summary>
    /// <param name="alwaysUpdate">Whether to download the list even if its version has not changed.</param>
    /// <param name="timeOut">The timeout of the download in seconds.</param>
    public void LoadPreviewPacksInfo(Action<PreviewPacksInfo?> onComplete, bool alwaysUpdate, int timeOut, bool color) =>
        Load(color ? colorType : grayType, assetName, Priority, onComplete, alwaysUpdate, timeOut,
            static info => !info.Packs.Exists(static pack => pack.Levels.Count > 0));

    /// <summary>Returns the local copy, or null if none has been downloaded yet, which is not reported as an error.</summary>
    public PreviewPacksInfo? GetPreviewPacksInfoFromLocal(bool color)
    {
        var type = color ? colorType : grayType;
        return HasLocal(type) ? GetObjectFromLocalQvr<PreviewPacksInfo>(type, assetName) : null;
    }
}

/// <summary>Downloads the lists of preview packages.</summary>
public sealed class QvrPreviewPacksInfoDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : PreviewPacksInfoDownloaderBase(
        downloadQueue, dataService, analytics, paths, packages, DataTypes.ColorPreviewPacksInfoQvr, DataTypes.GrayPreviewPacksInfoQvr, "preview_packs");

/// <summary>Downloads the lists of preview packages from a server that offers plain JSON.</summary>
public sealed class JsonPreviewPacksInfoDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : PreviewPacksInfoDownloaderBase(
        downloadQueue, dataService, analytics, paths, packages, DataTypes.ColorPreviewPacksInfoJson, DataTypes.GrayPreviewPacksInfoJson, null);
