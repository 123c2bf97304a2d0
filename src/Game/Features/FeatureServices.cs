namespace Twinsight.Game;

/// <summary>The services of the game that the features use.</summary>
public sealed record FeatureServices(
    GameModeController Modes,
    GameEventSystem GameEvents,
    LevelProgressProvider LevelProgress,
    EventsCounter EventsCounter,
    IDataService Data,
    IDataProvider DataProvider,
    IJsonProvider Json,
    TwinsightAnalytics Analytics,
    AdvertiseManager Ads,
    DownloadLevelController LevelDownloads,
    PreloadController Preloader,
    IQuorAbController AbController,
    QuorvaneUtils Utils,
    DeviceTypeProvider DeviceType,
    ILocalizationListener Language,
    LocalNotificationManager Notifications);
