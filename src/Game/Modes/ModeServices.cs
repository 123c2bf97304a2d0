namespace Twinsight.Game;

/// <summary>The services that all game modes use.</summary>
public sealed record ModeServices(
    EventsCounter EventsCounter, DefaultShowImages DifferenceSelection, GameplaySettings Settings, AdvertiseManager Ads, PaintpairHelper Paintpair);
