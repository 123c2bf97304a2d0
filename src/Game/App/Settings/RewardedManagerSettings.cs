namespace Twinsight.Game;

/// <summary>What can be earned by watching a video.</summary>
public sealed record RewardedManagerSettings
{
    public IReadOnlyList<RewardedItem> RewardedItems { get; init; } =
    [
        new(nameof(RewardedType.time), TimerCoreController.SecondChanceValue) { TitleKey = "time_title", ButtonOkKey = "lives_continue", ButtonCancelKey = "lives_give_up" },
        new(nameof(RewardedType.hint), 1),
        new(nameof(RewardedType.live), 1) { TitleKey = "lives_title", ButtonOkKey = "lives_continue", ButtonCancelKey = "lives_give_up" },
        new(nameof(RewardedType.coins_x2), 2),
        new(nameof(RewardedType.premium_level), 1),
        new(nameof(RewardedType.crown), 1),
    ];

    public RewardedItem? GetItemByKey(string key) => RewardedItems.FirstOrDefault(item => item.Key == key);
}

/// <summary>One thing that can be earned.</summary>
/// <param name="Key">The name of its <see cref="RewardedType"/>.</param>
public sealed record RewardedItem(string Key, int CountRewards)
{
    /// <summary>What the ad network and the events call the place of the offer.</summary>
    public string Placement { get; init; } = "rewarded_" + Key;

    /// <summary>After so many tries without a video the reward is free; -1 for never.</summary>
    public int FreeAfter { get; init; } = 1;

    public string TitleKey { get; init; } = "";

    public string ButtonOkKey { get; init; } = "";

    public string ButtonCancelKey { get; init; } = "";
}

/// <summary>The rewards of the game; the members' names are their keys.</summary>
public enum RewardedType { time, hint, live, coins_x2, premium_level, crown }
