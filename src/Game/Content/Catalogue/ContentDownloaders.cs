namespace Twinsight.Game;

/// <summary>Downloads a catalogue of levels when the content server has a newer version.</summary>
public abstract class ContentDownloaderBase(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths,
    QvrResourceManager packages, DataTypes type, string? assetName, int priority)
    : DownloaderBase(downloadQueue, dataService, analytics, paths, packages)
{
    /// <summary>Passes the newest available catalogue to the callback, which is always called exactly once. The catalogue may have no levels.</summary>
    /// <param name="alwaysUpdate">Whether to download the catalogue even if its version has not changed.</param>
    /// <param name="timeOut">The timeout of the download in seconds.</param>
    public void LoadLevels(Action<Levels> onComplete, bool alwaysUpdate, int timeOut) => Load<Levels>(type, assetName, priority, catalogue =>
    {
        catalogue ??= new Levels();
        foreach (var level in catalogue.levels ?? []) SetLevelKind(level);
        onComplete(catalogue);
    }, alwaysUpdate, timeOut, static catalogue => catalogue.levels is not { Count: > 0 });

    /// <summary>Sets the properties of a level that depend on the kind of catalogue.</summary>
    protected virtual void SetLevelKind(Level level) { }
}

/// <summary>Downloads the catalogue of the main ladder.</summary>
public sealed class QvrContentDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(downloadQueue, dataService, analytics, paths, packages, DataTypes.ContentQvr, "levels_main", 1000);

/// <summary>Downloads the catalogue of premium levels.</summary>
public sealed class QvrPremiumContentDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(downloadQueue, dataService, analytics, paths, packages, DataTypes.PremiumContentQvr, "levels_prem", 999)
{
    protected override void SetLevelKind(Level level) => level.IsPremium = true;
}

/// <summary>Downloads the catalogue of art levels.</summary>
public sealed class QvrPaintpairContentDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(downloadQueue, dataService, analytics, paths, packages, DataTypes.PaintpairContentQvr, "levels_art", 999)
{
    protected override void SetLevelKind(Level level) => level.IsArt = true;
}

/// <summary>Downloads the catalogue of the main ladder from a server that offers plain JSON.</summary>
public sealed class JsonContentDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(downloadQueue, dataService, analytics, paths, packages, DataTypes.ContentJson, null, 1000);

/// <summary>Downloads the catalogue of premium levels from a server that offers plain JSON.</summary>
public sealed class JsonPremiumContentDownloader(
    PriorityLoadManager downloadQueue, IDataService dataService, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(downloadQueue, dataService, analytics, paths, packages, DataTypes.PremiumContentJson, null, 999)
{
    protected override void SetLevelKind(Level level) => level.IsPremium = true;
}
