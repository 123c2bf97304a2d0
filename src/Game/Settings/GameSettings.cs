using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>What the makers of the game choose, in one record for each matter.</summary>
/// <remarks>
/// Where a value is a parameter too, players get that of platform.json. Languages, fonts, colours and sounds have lists of
/// their own, in the folder art.
/// </remarks>
public sealed record GameSettings
{
    public GameplaySettings Gameplay { get; init; } = new();

    /// <summary>How the game is set until the player chooses.</summary>
    public GameGlobalSettings Player { get; init; } = new();

    public Products Products { get; init; } = new(ProductsHelper.Coins, ProductsHelper.Hint);

    public Purchases Purchases { get; init; } = new();

    public TutorialSettings Tutorial { get; init; } = new();

    public GeneratorSettings Generator { get; init; } = new();

    public CameraControllerSettings Cameras { get; init; } = new();

    public PreloadSettings Preload { get; init; } = new();

    public AlertContentSettings Alerts { get; init; } = new();

    public AboutLinks Links { get; init; } = new();

    public AdvertiseSettings Ads { get; init; } = new();

    public RewardedManagerSettings Rewards { get; init; } = new();

    public RateUsConfig RateUs { get; init; } = new();

    public PrivacyNotificationSettings PrivacyNotice { get; init; } = new();

    public NotificationSettings Notifications { get; init; } = new();

    public TodaysGoalsSettings TodaysGoals { get; init; } = new();

    public DailyChallengeSettings Daily { get; init; } = new();

    public AwardsManagerSettings Awards { get; init; } = new()
    {
        Options = ActiveOptions.Challenges | ActiveOptions.Events, EnabledSwipes = true, ShowNewAwardsBadges = true,
    };

    public SlotsSettingsScriptable Slots { get; init; } = new();

    /// <summary>Where the asset server is; the program says that while it starts.</summary>
    public QGASServerLink AssetServer { get; init; } = new();

    /// <summary>Where the features' servers are.</summary>
    public ServerSettingsScrObj Servers { get; init; } = new(new SlotsServerLink());
}
