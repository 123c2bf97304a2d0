namespace Twinsight.Game;

/// <summary>The services of the game that the features use.</summary>
public sealed record FeatureServices(
    GameModeController Modes,
    GameEventSystem Bus,
    LevelProgressProvider LevelProgress,
    EventsCounter Counter,
    IDataService Data,
    IDataProvider Records,
    IJsonProvider Json,
    TwinsightAnalytics Analytics,
    AdvertiseManager Ads,
    DownloadLevelController Downloads,
    PreloadController Preload,
    IQuorAbController Tests,
    QuorvaneUtils Utils,
    DeviceTypeProvider DeviceType,
    ILocalizationListener Language,
    LocalNotificationManager Notices);
