using Twinsight.Slots;

namespace Twinsight.Game;

/// <summary>The tournament as the game knows it.</summary>
public sealed class SlotsWrapper(
    SlotsSettingsScriptable settings, IConfigController config, IDataProvider data, IJsonProvider json, IQuorAbController tests, IAwardPictures pictures,
    AwardsAdapterEvents awards, QuorZendesk support) : IMenuTournament, IWinTournament
{
    private readonly SlotsAppStateSender _player = new(QuorAppControllerTws.Instance);
    private readonly SlotsAdapter _windows = new();

    /// <summary>Begins the tournament as soon as the player's A/B tests have started.</summary>
    public void Initialize()
    {
        if (tests.IsAllTestsStarted) Start();
        else tests.AllTestsStarted += Start;
    }

    /// <inheritdoc cref="SlotsAppStateSender.TryAddChips"/>
    public int TryAddChips(int count) => _player.TryAddChips(count);

    public void ShowPendingPopUp() => _windows.ShowPendingPopUp();

    public IMenuBanner PutBanner(Node place)
    {
        place.Active = false;
        return new Banner(SlotsController.IsEnabled ? SlotsBanner.Put(place) : null);
    }

    public AbstractWidgetController PutWidget(Node column) => SlotsWidgetController.Put(column);

    private void Start()
    {
        tests.AllTestsStarted -= Start;
        bool isOn = SlotsController.Initialize(new SlotsInitializeData
        {
            Settings = settings,
            SlotsAdapter = _windows,
            AppStateSender = _player,
            ProgressCollection = new SlotsProgressCollection(data),
            ConfigController = config,
            DataProvider = data,
            JsonProvider = json,
            RequestsProvider = new LumenWebRequestProvider(RoutineManager.Instance, useGzipCompression: true),
            AppController = QuorAppControllerTws.Instance,
            AbController = tests,
            AwardsManager = pictures,
            Zendesk = support,
        });
        if (isOn) SlotsController.Instance.EventController.ApplyReward += awards.Handle;
    }

    /// <param name="banner">Null while the tournament is switched off.</param>
    private sealed class Banner(SlotsBanner? banner) : IMenuBanner
    {
        public void Show() => banner?.Show();

        public void Hide() => banner?.Hide();

        public void Subscribe() => banner?.Subscribe();

        public void Unsubscribe() => banner?.Unsubscribe();
    }
}
