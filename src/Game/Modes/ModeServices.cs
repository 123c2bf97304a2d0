namespace Twinsight.Game;

/// <summary>The services that all game modes use.</summary>
public sealed record ModeServices(
    EventsCounter Counter, DefaultShowImages Differences, GameplaySettings Settings, AdvertiseManager Ads, PaintpairHelper Paintpair);
