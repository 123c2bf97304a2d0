namespace Twinsight.Game;

/// <summary>Keeps the ladder up to date.</summary>
public sealed class QvrContentDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : ContentDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);

/// <summary>Keeps the list of premium levels up to date.</summary>
public sealed class QvrPremiumContentDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : ContentDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);

/// <summary>Keeps the list of art levels up to date.</summary>
public sealed class QvrPaintpairContentDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : ContentDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);

/// <summary>Keeps the lists of preview packages up to date.</summary>
public sealed class QvrPreviewPacksInfoDownloader(
    PriorityLoadManager priorityLoadManager, IDataService dataService, TwinsightAnalytics twinsightAnalytics, UidResolver pathResolver, QvrResourceManager qvrResourceManager)
    : PreviewPacksInfoDownloaderBase(priorityLoadManager, dataService, twinsightAnalytics, pathResolver, qvrResourceManager);
