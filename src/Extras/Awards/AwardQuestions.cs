namespace Twinsight.Awards;

/// <summary>Further questions to the trophy cabinet.</summary>
public static class AwardQuestions
{
    /// <summary>The tabs in their order, each with how many awards the player has not looked at yet.</summary>
    public static IReadOnlyList<(AwardsTabType Tab, int Count)> GetAllTabsWithCount(this AwardsManager awards) =>
        [.. awards.GetAllTabs().Select(tab => (tab, awards.GetUnwatchedCountByTab(tab)))];

    public static bool HasCollectedEventAwards(this AwardsManager awards) => awards.GetCollectedEventAwards().Count > 0;

    /// <summary>What another device of the same player has to know: also what was taken away again.</summary>
    public static List<AwardEvent> GetEventAwardsForSync(this AwardsManager awards) =>
        awards.GetAllEventAwards().FindAll(static award => award.state is AwardState.Hidden or AwardState.Accepted);

    /// <summary>In the order in which they came, whatever their state.</summary>
    public static List<AwardEvent> GetAllEventAwards(this AwardsManager awards) => [.. awards.GetAwards(AwardsTabType.Events).OfType<AwardEvent>()];
}
