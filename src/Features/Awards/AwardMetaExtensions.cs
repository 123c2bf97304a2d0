namespace Twinsight.Awards;

/// <summary>Tells from where the picture of an award comes.</summary>
internal static class AwardMetaExtensions
{
    /// <summary>Whether it lies in a package of the awards server; all others are assets by themselves.</summary>
    public static bool IsLiveOpsAward(this AwardMeta? award) => award is AwardEvent { EventType: AwardEventType.LiveOps };
}
