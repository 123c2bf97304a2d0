namespace Twinsight.Game;

/// <summary>What every mode works with.</summary>
public sealed record ModeServices(
    EventsCounter Counter, DefaultShowImages Differences, GameplaySettings Settings, AdvertiseManager Ads, IDataService Data, PaintpairHelper Paintpair);
