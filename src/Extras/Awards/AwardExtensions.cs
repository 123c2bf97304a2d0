namespace Twinsight.Awards;

/// <summary>Additional queries for the trophy cabinet.</summary>
public static class AwardExtensions
{
    /// <summary>Returns the tabs in order, each with the number of awards that the player hasn't looked at yet.</summary>
    public static IReadOnlyList<(AwardsTabType Tab, int Count)> GetAllTabsWithCount(this AwardsManager awards) =>
        [.. awards.GetAllTabs().Select(tab => (tab, awards.GetUnwatchedCountByTab(tab)))];

    public static bool HasCollectedEventAwards(this AwardsManager awards) => awards.GetCollectedEventAwards().Count > 0;

    /// <summary>Returns the event awards to synchronise with the player's other devices, including those that were removed.</summary>
    public static List<AwardEvent> GetEventAwardsForSync(this AwardsManager awards) =>
        awards.GetAllEventAwards().FindAll(static award => award.state is AwardState.Hidden or AwardState.Accepted);

    /// <summary>Returns all event awards in the order in which they were received, in any state.</summary>
    public static List<AwardEvent> GetAllEventAwards(this AwardsManager awards) => [.. awards.GetAwards(AwardsTabType.Events).OfType<AwardEvent>()];
}
