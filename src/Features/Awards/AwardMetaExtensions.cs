namespace Twinsight.Awards;

/// <summary>Determines where the picture of an award comes from.</summary>
internal static class AwardMetaExtensions
{
    /// <summary>Whether the picture is part of a package from the awards server; all other pictures are single assets.</summary>
    public static bool IsLiveOpsAward(this AwardMeta? award) => award is AwardEvent { EventType: AwardEventType.LiveOps };
}
