/*
 * Once all A/B tests have started, Initialize hands the tournament controller its services, along
 * with the two adapters created here. TryAddChips and ShowPendingPopUp call those same adapters,
 * so the game and the tournament work on the same objects. The menus can ask for a banner even
 * while the tournament is off.
 */
using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>Connects the tournament to the game, and provides it to the menus and win windows.</summary>
public sealed class SlotsWrapper(
    FeatureServices game, SlotsSettingsScriptable settings, IConfigController config, IAwardPictures pictures, AwardsAdapterEvents awards, QuorZendesk support)
    : IMenuTournament, IWinTournament
{
    private readonly SlotsAppStateSender _player = new(QuorAppControllerTws.Instance);
    private readonly SlotsAdapter _windows = new();

    /// <summary>
    /// While the tournament is enabled, a null Instance matches neither pattern, so this is false
    /// until the controller exists. Then a current event is enough, even if a response is still
    /// awaited; without an event, no response may be pending.
    /// </summary>
    public bool IsReady =>
        !SlotsController.IsEnabled || SlotsController.Instance is { EventController.CurrentEvent: not null } or { BackendController.IsAwaitingResponse: false };

    /// <summary>Starts the tournament as soon as all A/B tests have started.</summary>
    public void Initialize() => game.AbController.AllTestsStarted.Then(OnAllTestStarted);

    /// <inheritdoc cref="SlotsAppStateSender.TryAddChips"/>
    public int TryAddChips(int count) => _player.TryAddChips(count);

    public void ShowPendingPopUp() => _windows.ShowPendingPopUp();

    public IMenuBanner PutBanner(Node place)
    {
        place.Active = false;
        // The switch is read only here, so a banner made while the tournament is off stays empty
        // even if it is enabled later.
        return new Banner(SlotsController.IsEnabled ? SlotsBanner.Put(place) : null);
    }

    public AbstractWidgetController PutWidget(Node row) => SlotsWidgetController.Put(row);

    private void OnAllTestStarted()
    {
        bool isOn = SlotsController.Initialize(new SlotsInitializeData
        {
            Settings = settings,
            SlotsAdapter = _windows,
            AppStateSender = _player,
            ProgressCollection = new SlotsProgressCollection(game.DataProvider),
            ConfigController = config,
            DataProvider = game.DataProvider,
            JsonProvider = game.Json,
            RequestsProvider = new LumenWebRequestProvider(RoutineManager.Instance, useGzipCompression: true),
            AppController = QuorAppControllerTws.Instance,
            AbController = game.AbController,
            AwardsManager = pictures,
            Zendesk = support,
        });
        // Instance is touched only if Initialize returned true. A reward raised during Initialize
        // would not reach this handler.
        if (isOn) SlotsController.Instance.EventController.ApplyReward += awards.Handle;
    }

    /// <param name="banner">The tournament's banner; null if the tournament is switched off.</param>
    private sealed class Banner(SlotsBanner? banner) : IMenuBanner
    {
        public void Show() => banner?.Show();

        public void Hide() => banner?.Hide();

        public void Subscribe() => banner?.Subscribe();

        public void Unsubscribe() => banner?.Unsubscribe();
    }
}
