namespace Twinsight.Game;

/// <summary>The rewards that the player can get for watching a video.</summary>
public sealed record RewardedManagerSettings
{
    /// <summary>How many seconds to wait for a video to load.</summary>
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
        new(nameof(RewardedType.coins_x2), 2) { CarriedIcon = "coin" },
        new(nameof(RewardedType.premium_level), 1) { CarriedIcon = "crown-color" },
        new(nameof(RewardedType.crown), 1) { CarriedIcon = "life-full" },
    ];

    public RewardedItem? GetItemByKey(string key) => RewardedItems.FirstOrDefault(item => item.Key == key);
}

/// <summary>One reward, and the contents of the popup that offers it.</summary>
/// <param name="Key">The name of a <see cref="RewardedType"/>.</param>
public sealed record RewardedItem(string Key, int CountRewards)
{
    /// <summary>The name of the placement for the ad network and analytics.</summary>
    public string Placement { get; init; } = "rewarded_" + Key;

    /// <summary>How many failed attempts to load a video make the reward free; -1 for never.</summary>
    public int FreeAfter { get; init; } = 1;

    /// <summary>Whether to ask the player first. Not needed when the button that was pressed already names the video and the reward.</summary>
    public bool ShowPopup { get; init; }

    /// <summary>The icon at the top of the popup; empty for text only.</summary>
    public string Icon { get; init; } = "";

    /// <summary>The icon that an animal carries when it brings the reward; defaults to <see cref="Icon"/>.</summary>
    public string CarriedIcon { get => field.Length > 0 ? field : Icon; init; } = "";

    /// <summary>The colour of the disc behind the icon.</summary>
    public ThemeColor Disc { get; init; } = RewardedThemeColorsKey.rw_gift_circle_bg;

    public string TitleKey { get; init; } = "";

    /// <summary>The key of the description, in which {0} stands for <see cref="CountRewards"/>.</summary>
    public string DescriptionLocalizationKey { get; init; } = "";

    public string ButtonOkKey { get; init; } = RewardedLocalizationKeys.Fetch;

    public string ButtonCancelKey { get; init; } = RewardedLocalizationKeys.Decline;

    /// <summary>Creates an extra button above the video's button that gives the reward in another way; null for none.</summary>
    public Func<Node, Component>? SpecialButton { get; init; }

    /// <summary>How many rewards the extra button gives.</summary>
    public int SpecialCountReward { get; init; }

    public int SpecialPrice { get; init; }
}

/// <summary>The rewards. Their names are the keys in <see cref="RewardedItem.Key"/>.</summary>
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
