using System.Globalization;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Starts the live events, and gives the player the rewards from them.</summary>
public sealed class LiveOpsWrapper(
    FeatureServices game, LiveOpsController liveOps, LiveOpsUiAdapter ui, LiveOpsAppStateSender appState, AwardsAdapterEvents awards,
    MerchantInventory inventory, DeepLinkManager deepLinks)
    : ILevelEvent
{
    // Above the windows of all scenes, and below the overlay that covers a scene when it ends.
    private const int WindowsOrder = 400;

    private LiveOpsEventData _rewards = new();

    public string LocalPrefix => liveOps.CurrentEvent?.Config.local_prefix ?? "";

    /// <summary>Call this after all A/B tests have started.</summary>
    public void Initialize()
    {
        if (liveOps.IsEnabled) return;
        _rewards = game.DataProvider.GetValue(LiveOpsEventData.Key, _rewards);
        var windows = WindowsManager.Create("Event windows", liveOps.Node, WindowsOrder);
        windows.OpenWindow += window => game.Utils.SetCurrentScreen(window.ScreenId);
        liveOps.ApplyReward += OnApplyReward;
        deepLinks.ScreenOpener = liveOps.OpenLiveOpsScreenFromDeeplink;
        liveOps.Initialize(new LiveOpsInitializationData
        {
            AbProvider = game.AbController,
            AppStateSender = appState,
            DataProvider = game.DataProvider,
            DeviceTypeProvider = game.DeviceType,
            JsonProvider = game.Json,
            LocalizationListener = game.Language,
            NotificationAdapter = new LiveOpsNotices(game.Notifications),
            ProgressCollection = new LiveOpsProgressCollection(game.DataProvider),
            StorageProvider = new StorageInfoProvider(),
            UiAdapter = ui,
            WindowsManager = windows,
            GameWindows = LiveOpsUiAdapter.GameWindows,
        }, deepLinks.CachedDeepLink);
    }

    private void OnApplyReward(int eventId, IReadOnlyList<LiveOpsRewardItem> rewards)
    {
        SaveRewarded(eventId, rewards);
        foreach (var item in rewards)
        {
            if (item.Type != LiveOpsRewardType.Hint) continue;
            _ = int.TryParse(item.Data, CultureInfo.InvariantCulture, out int count);
            game.Analytics.SendHintAddEvent("events", game.Modes.Actual, game.Modes.Mode, game.Modes.Stage);
            // Saved together with the win. Otherwise, after a power cut, the player could win the level and the hints a second time.
            inventory.Give(ProductsHelper.Hint, count, isPartOfWin: true);
        }
    }

    /// <summary>Saves the rewards, and adds awards to the trophy cabinet.</summary>
    private void SaveRewarded(int eventId, IReadOnlyList<LiveOpsRewardItem> rewards)
    {
        string now = LiveOpsTimeManager.Now.ToBinary().ToString(CultureInfo.InvariantCulture);
        var entries = rewards.Select(item => new LiveOpsRewardItemData(item, now)).ToList();
        if (!_rewards.EventsData.TryGetValue(eventId, out var log)) _rewards.EventsData[eventId] = log = [];
        log.AddRange(entries);
        // Save first, so that the cabinet never shows an award that could still be lost.
        game.DataProvider.SetValue(LiveOpsEventData.Key, _rewards);
        foreach (var entry in entries) awards.AwardChanged(eventId, entry);
    }

    /// <summary>Passes the notifications of the events to the notification manager.</summary>
    private sealed class LiveOpsNotices(LocalNotificationManager manager) : ILiveOpsNotificationAdapter
    {
        public event Action? NotificationsRequest
        {
            add => manager.NotificationsRequest += value;
            remove => manager.NotificationsRequest -= value;
        }

        public void AddNotification(IReadOnlyList<NotificationData> notifications) =>
            manager.AddNotifications(NotificationSource.LiveOps,
                [.. notifications.Select(static notice => new FeatureNotification(notice.Id, notice.Title, notice.Text, notice.TimeToShow))]);
    }

    private sealed class StorageInfoProvider : IStorageInfoProvider
    {
        public ulong GetAvailableSpace() => (ulong)App.Current.Device.FreeDisk;
    }
}
