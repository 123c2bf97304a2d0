namespace Twinsight.Framework.Awards;

/// <summary>What the record of every award has. It is saved under these names.</summary>
public abstract class AwardMeta
{
    /// <summary>Unique among the awards of its kind.</summary>
    public string id { get; set; } = "";

    public int stack_id { get; set; }

    /// <summary>The text key of its title.</summary>
    public string localization_key { get; set; } = "";

    public AwardType award_type { get; set; }

    public AwardState state { get; set; }

    /// <summary>The local time when it was received, as <c>SystemDateTimeExt.ToSecondsPrecision</c> writes it; 0 before that.</summary>
    public long received_timestamp { get; set; }

    public bool is_local_graphic { get; set; }

    public string itms_id { get; set; } = "";

    public string gpgs_id { get; set; } = "";

    /// <summary>Whether the player has seen it in the trophy cabinet.</summary>
    public bool is_watched { get; set; }

    /// <summary>What the asset server knows its picture by; empty for awards of live events, whose pictures come in packages.</summary>
    public string resource_id { get; set; } = "";

    public AwardSpecialFlags flags { get; set; }
}

public enum AwardType { None, Challenge, Event }

/// <summary>How far an award is. <see cref="Hidden"/> ones are kept, but not shown.</summary>
public enum AwardState { None, Hidden, Locked, Wait, Accepted }

[Flags]
public enum AwardSpecialFlags
{
    None = 0,
    CUSTOM_OFFSET = 1,
}
