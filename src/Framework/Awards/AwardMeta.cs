namespace Twinsight.Framework.Awards;

/// <summary>The data that all awards have in common. The property names are part of the saved format.</summary>
public abstract class AwardMeta
{
    /// <summary>Unique among the awards of its kind.</summary>
    public string id { get; set; } = "";

    public int stack_id { get; set; }

    /// <summary>The text key of the award's title.</summary>
    public string localization_key { get; set; } = "";

    public AwardType award_type { get; set; }

    public AwardState state { get; set; }

    /// <summary>The local time when the award was received, in the format of <c>SystemDateTimeExt.ToSecondsPrecision</c>; 0 if not received yet.</summary>
    public long received_timestamp { get; set; }

    public bool is_local_graphic { get; set; }

    public string itms_id { get; set; } = "";

    public string gpgs_id { get; set; } = "";

    /// <summary>Whether the player has seen the award in the trophy cabinet.</summary>
    public bool is_watched { get; set; }

    /// <summary>The id of the picture on the asset server; empty for awards of live events, whose pictures come in packages.</summary>
    public string resource_id { get; set; } = "";

    public AwardSpecialFlags flags { get; set; }
}

public enum AwardType { None, Challenge, Event }

/// <summary>The progress of an award. <see cref="Hidden"/> awards are saved, but not shown.</summary>
public enum AwardState { None, Hidden, Locked, Wait, Accepted }

[Flags]
public enum AwardSpecialFlags
{
    None = 0,
    CUSTOM_OFFSET = 1,
}
