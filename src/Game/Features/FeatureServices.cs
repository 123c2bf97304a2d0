namespace Twinsight.Game;

/// <summary>What the game offers to every feature that meets it here.</summary>
public sealed record FeatureServices
{
    public required GameModeController Modes { get; init; }

    public required GameEventSystem Bus { get; init; }

    public required LevelProgressProvider LevelProgress { get; init; }

    public required EventsCounter Counter { get; init; }

    public required IDataService Data { get; init; }

    public required IDataProvider Records { get; init; }

    public required IJsonProvider Json { get; init; }

    public required TwinsightAnalytics Analytics { get; init; }

    public required AdvertiseManager Ads { get; init; }

    public required DownloadLevelController Downloads { get; init; }

    public required PreloadController Preload { get; init; }

    public required IQuorAbController Tests { get; init; }

    public required QuorvaneUtils Utils { get; init; }

    public required DeviceTypeProvider DeviceType { get; init; }

    public required ILocalizationListener Language { get; init; }

    public required LocalNotificationManager Notices { get; init; }
}
