using System.Globalization;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Starts the events when it is known how the game is played, and gives the player what is won there.</summary>
public sealed class LiveOpsWrapper(
    LiveOpsController events,
    LiveOpsUiAdapter ui,
    LiveOpsAppStateSender appState,
    LiveOpsProgressCollection progress,
    IDataProvider data,
    IJsonProvider json,
    IQuorAbProvider ab,
    DeviceTypeProvider deviceType,
    ILocalizationListener language,
    LocalNotificationManager notices,
    MerchantInventory inventory,
    TwinsightAnalytics analytics,
    GameModeController modes,
    QuorvaneUtils utils,
    DeepLinkManager links) : ILevelEvent
{
    // Over the windows of every scene, and below what covers a scene that ends.
    private const int WindowsOrder = 400;

    private LiveOpsEventData _rewards = new();

    /// <summary>Raised with the number of an event and each reward that the player gets there.</summary>
    public event Action<int, LiveOpsRewardItemData>? Rewarded;

    public string LocalPrefix => events.CurrentEvent?.Config.local_prefix ?? "";

    /// <summary>To be called once all A/B tests have started.</summary>
    public void Initialize()
    {
        if (events.IsEnabled) return;
        _rewards = data.GetValue(LiveOpsEventData.Key, _rewards);
        var windows = WindowsManager.Create("Event windows", events.Node, WindowsOrder);
        windows.OpenWindow += window => utils.SetCurrentScreen(window.ScreenId);
        events.ApplyReward += OnApplyReward;
        links.ScreenOpener = events.OpenLiveOpsScreenFromDeeplink;
        events.Initialize(new LiveOpsInitializationData
        {
            AbProvider = ab,
            AppStateSender = appState,
            DataProvider = data,
            DeviceTypeProvider = deviceType,
            JsonProvider = json,
            LocalizationListener = language,
            NotificationAdapter = new LiveOpsNotices(notices),
            ProgressCollection = progress,
            StorageProvider = new StorageInfoProvider(),
            UiAdapter = ui,
            WindowsManager = windows,
            GameWindows = LiveOpsUiAdapter.GameWindows,
        }, links.CachedDeepLink);
    }

    private void OnApplyReward(int eventId, IReadOnlyList<LiveOpsRewardItem> rewards)
    {
        if (!_rewards.EventsData.TryGetValue(eventId, out var log)) _rewards.EventsData[eventId] = log = [];
        foreach (var item in rewards)
        {
            var entry = new LiveOpsRewardItemData(item, LiveOpsTimeManager.Now.ToBinary().ToString(CultureInfo.InvariantCulture));
            log.Add(entry);
            Rewarded?.Invoke(eventId, entry);
        }
        data.SetValue(LiveOpsEventData.Key, _rewards);
        foreach (var item in rewards)
        {
            if (item.Type != LiveOpsRewardType.Hint) continue;
            _ = int.TryParse(item.Data, CultureInfo.InvariantCulture, out int count);
            analytics.SendHintAddEvent("events", modes.Actual, modes.Mode, modes.Stage);
            inventory.Give(ProductsHelper.Hint, count);
        }
    }

    /// <summary>Hands the events' notices to those who plan all of them.</summary>
    private sealed class LiveOpsNotices(LocalNotificationManager manager) : ILiveOpsNotificationAdapter
    {
        public event Action? NotificationsRequest
        {
            add => manager.NotificationsRequest += value;
            remove => manager.NotificationsRequest -= value;
        }

        public void AddNotification(IReadOnlyList<NotificationData> notifications) =>
            manager.AddNotifications(NotificationSource.LiveOps, [.. notifications.Select(static notice => new FeatureNotification(notice.Title, notice.Text, notice.TimeToShow))]);
    }

    private sealed class StorageInfoProvider : IStorageInfoProvider
    {
        public ulong GetAvailableSpace() => (ulong)App.Current.Device.FreeDisk;
    }
}
