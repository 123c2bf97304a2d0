using Twinsight.Awards;
using Twinsight.DailyChallenge;
using Twinsight.Slots;
using Twinsight.TodaysGoals;

namespace Twinsight.Game;

/// <summary>The built-in settings of the game, one record per topic.</summary>
/// <remarks>
/// Values that the game's servers can change are in <see cref="RemoteValues"/>. Languages, fonts, colours and sounds are configured in the
/// art folder.
/// </remarks>
public sealed record GameSettings
{
    public GameplaySettings Gameplay { get; init; } = new();

    /// <summary>The default player settings.</summary>
    public GameGlobalSettings PlayerDefaults { get; init; } = new();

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

    public PrivacyNotificationSettings PrivacyNotice { get; init; } = new();

    public NotificationSettings Notifications { get; init; } = new();

    public TodaysGoalsSettings TodaysGoals { get; init; } = new();

    public DailyChallengeSettings Daily { get; init; } = new();

    public AwardsManagerSettings Awards { get; init; } = new()
    {
        Options = ActiveOptions.Challenges | ActiveOptions.Events, EnabledSwipes = true, ShowNewAwardsBadges = true,
    };

    public SlotsSettingsScriptable Slots { get; init; } = new();

    /// <summary>The address of the asset server; set at program start.</summary>
    public QGASServerLink AssetServer { get; init; } = new();

    /// <summary>The addresses of the feature servers.</summary>
    public ServerSettingsScrObj Servers { get; init; } = new(new SlotsServerLink());
}
