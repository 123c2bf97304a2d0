namespace Twinsight.Game;

/// <summary>Keeps the ladder up to date, from a server that gives it out as plain JSON.</summary>
public sealed class JsonContentDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : ContentDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);

/// <summary>Keeps the list of premium levels up to date, from plain JSON.</summary>
public sealed class JsonPremiumContentDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : ContentDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);

/// <summary>Keeps the lists of preview packages up to date, from plain JSON.</summary>
public sealed class JsonPreviewPacksInfoDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : PreviewPacksInfoDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);
