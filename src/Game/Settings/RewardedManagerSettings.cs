namespace Twinsight.Game;

/// <summary>What can be earned by watching a video.</summary>
public sealed record RewardedManagerSettings
{
    /// <summary>How many seconds a player waits for a video that is not there yet.</summary>
    public int WaitSeconds { get; init; } = 7;

    public IReadOnlyList<RewardedItem> RewardedItems { get; init; } =
    [
        new(nameof(RewardedType.time), GameplaySettings.SecondChanceSeconds)
        {
            ShowPopup = true, Icon = "clock-color", Disc = Tone.HoneySoft, TitleKey = "time_title", DescriptionLocalizationKey = RewardedLocalizationKeys.Time,
            ButtonOkKey = "lives_continue", ButtonCancelKey = "lives_start_again",
        },
        new(nameof(RewardedType.hint), 1)
        {
            ShowPopup = true, Icon = "bulb-color", Disc = Tone.HoneySoft, TitleKey = RewardedLocalizationKeys.HintTitle,
            DescriptionLocalizationKey = RewardedLocalizationKeys.Hint,
        },
        new(nameof(RewardedType.live), 1)
        {
            ShowPopup = true, Icon = "life-full", TitleKey = "lives_title", DescriptionLocalizationKey = RewardedLocalizationKeys.Live,
            ButtonOkKey = "lives_continue", ButtonCancelKey = "lives_start_again",
        },
        new(nameof(RewardedType.coins_x2), 2) { Brought = "coin" },
        new(nameof(RewardedType.premium_level), 1) { Brought = "crown-color" },
        new(nameof(RewardedType.crown), 1) { Brought = "life-full" },
    ];

    public RewardedItem? GetItemByKey(string key) => RewardedItems.FirstOrDefault(item => item.Key == key);
}

/// <summary>One thing that can be earned, and what the popup says that offers it.</summary>
/// <param name="Key">The name of its <see cref="RewardedType"/>.</param>
public sealed record RewardedItem(string Key, int CountRewards)
{
    /// <summary>What the ad network and the events call the place of the offer.</summary>
    public string Placement { get; init; } = "rewarded_" + Key;

    /// <summary>After so many tries without a video the reward is free; -1 for never.</summary>
    public int FreeAfter { get; init; } = 1;

    /// <summary>Whether the player is asked first. Where a button has named video and reward already, nobody asks again.</summary>
    public bool ShowPopup { get; init; }

    /// <summary>Without one the popup consists of words alone.</summary>
    public string Icon { get; init; } = "";

    /// <summary>The icon of what an animal brings; without one it is <see cref="Icon"/>.</summary>
    public string Brought { get => field.Length > 0 ? field : Icon; init; } = "";

    /// <summary>What the icon stands on.</summary>
    public ThemeColor Disc { get; init; } = RewardedThemeColorsKey.rw_gift_circle_bg;

    public string TitleKey { get; init; } = "";

    /// <summary>{0} is the count.</summary>
    public string DescriptionLocalizationKey { get; init; } = "";

    public string ButtonOkKey { get; init; } = RewardedLocalizationKeys.Fetch;

    public string ButtonCancelKey { get; init; } = RewardedLocalizationKeys.Decline;

    /// <summary>Puts another way to take the reward above the video's button.</summary>
    public Func<Node, Component>? SpecialButton { get; init; }

    /// <summary>How much that way brings.</summary>
    public int SpecialCountReward { get; init; }

    public int SpecialPrice { get; init; }
}

/// <summary>The rewards of the game; the members' names are their keys.</summary>
public enum RewardedType { time, hint, live, coins_x2, premium_level, crown }

[TextKeys]
internal static class RewardedLocalizationKeys
{
    public const string Fetch = "rewarded_fetch";
    public const string Decline = "rewarded_decline";
    public const string Count = "rewarded_rewards_count_mask";
    public const string HintTitle = "rewarded_hint_title";
    public const string Hint = "rewarded_hint_text";
    public const string Live = "rewarded_live_text";
    public const string Time = "rewarded_time_text";
    public const string NoAdsTitle = "noads_title";
    public const string NoAdsText = "noads_text";
    public const string TryAgain = "noads_tryagain_button";
    public const string GiveUp = "noads_cancel_button";
    public const string LoadingAd = "noads_loadingad_button";
}
