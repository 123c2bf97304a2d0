using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Provides the live events to the menus.</summary>
public sealed class LiveOpsMenu : IMenuEvents
{
    private readonly LiveOpsController _liveOps;
    private readonly LiveOpsAppStateSender _game;
    private LiveOpsBanner? _banner;

    public LiveOpsMenu(LiveOpsController liveOps, LiveOpsAppStateSender game)
    {
        (_liveOps, _game) = (liveOps, game);
        // If an event becomes ready while the menu is open, download its next levels.
        liveOps.EventInitializationStateChanged += _ =>
        {
            if (_banner.IsAlive()) game.Preload();
        };
    }

    public event Action? RequestToShowPopup;

    public bool IsReady => _liveOps.HasFinishedLoading;

    public bool HasPlaceholder => true;

    public bool IsShowingPopup => _liveOps.TopWindow != null;

    public IMenuBanner PutBanner(Node place)
    {
        // This banner is visible while there is no event.
        var soon = ComingSoonLiveOpsBanner.Put(place);
        var banner = _banner = LiveOpsBanner.Put(new Node("Place", place).Stretch(), _liveOps, animation => new TwinsightBannerAnimation(animation, soon));
        banner.RequestToShowPopup += () => RequestToShowPopup?.Invoke();
        return new Banner(banner, _game);
    }

    public void ShowPopup() => _banner?.ShowPopup();

    private sealed class Banner(LiveOpsBanner banner, LiveOpsAppStateSender game) : IMenuBanner
    {
        /// <summary>Shows the event's banner, and downloads the event's next levels.</summary>
        public void Show()
        {
            banner.Show();
            game.Preload();
        }

        public void Hide() => banner.Hide();

        public void Subscribe() => banner.Subscribe();

        public void Unsubscribe() => banner.Unsubscribe();
    }
}
