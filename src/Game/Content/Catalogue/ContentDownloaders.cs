namespace Twinsight.Game;

/// <summary>Keeps a catalogue of levels up to date.</summary>
public abstract class ContentDownloaderBase(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver,
    QvrResourceManager qvrResourceManager, DataTypes type, string? assetName, int priority)
    : DownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager)
{
    /// <summary>Answers always and once: with the newest catalogue that can be had, which may have no levels.</summary>
    /// <param name="alwaysUpdate">Whether to download it also when the version is the same.</param>
    /// <param name="timeOut">In seconds.</param>
    public void LoadLevels(Action<Levels> onComplete, bool alwaysUpdate, int timeOut) => Load<Levels>(type, assetName, priority, catalogue =>
    {
        catalogue ??= new Levels();
        foreach (var level in catalogue.levels ?? []) Mark(level);
        onComplete(catalogue);
    }, alwaysUpdate, timeOut, static catalogue => catalogue.levels is not { Count: > 0 });

    /// <summary>Notes in a level what kind of catalogue it comes from.</summary>
    protected virtual void Mark(Level level) { }
}

/// <summary>Keeps the ladder up to date.</summary>
public sealed class QvrContentDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(queue, data, analytics, paths, packages, DataTypes.ContentQvr, "levels_main", 1000);

/// <summary>Keeps the list of premium levels up to date.</summary>
public sealed class QvrPremiumContentDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(queue, data, analytics, paths, packages, DataTypes.PremiumContentQvr, "levels_prem", 999)
{
    protected override void Mark(Level level) => level.IsPremium = true;
}

/// <summary>Keeps the list of art levels up to date.</summary>
public sealed class QvrPaintpairContentDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(queue, data, analytics, paths, packages, DataTypes.PaintpairContentQvr, "levels_art", 999)
{
    protected override void Mark(Level level) => level.IsArt = true;
}

/// <summary>Keeps the ladder up to date, from a server that gives it out as plain JSON.</summary>
public sealed class JsonContentDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(queue, data, analytics, paths, packages, DataTypes.ContentJson, null, 1000);

/// <summary>Keeps the list of premium levels up to date, from a server that gives it out as plain JSON.</summary>
public sealed class JsonPremiumContentDownloader(
    PriorityLoadManager queue, IDataService data, TwinsightAnalytics analytics, UidResolver paths, QvrResourceManager packages)
    : ContentDownloaderBase(queue, data, analytics, paths, packages, DataTypes.PremiumContentJson, null, 999)
{
    protected override void Mark(Level level) => level.IsPremium = true;
}
