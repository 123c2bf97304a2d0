namespace Twinsight.Framework.Awards;

/// <summary>A medal or postcard that a live event or a tournament hands to the trophy cabinet.</summary>
public sealed class AwardEvent : AwardMeta
{
    public bool IsPostcard { get; set; }

    public long StartDateLong { get; set; }

    public long EndDateLong { get; set; }

    /// <summary>The id of the live event.</summary>
    public int EventId { get; set; }

    public AwardFrameType FrameType { get; set; }

    public AwardEventState EventState { get; set; }

    public AwardEventType EventType { get; set; }
}

public enum AwardFrameType { None, Bronze, Silver, Gold, Wooden }

public enum AwardEventState { None, ComingSoon, Now, Collected }

/// <summary>The feature that gave the award.</summary>
public enum AwardEventType { None, LiveOps, Tournaments, Stickerbooks }
