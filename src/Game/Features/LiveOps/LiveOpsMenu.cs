using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>The events as the menus know them.</summary>
public sealed class LiveOpsMenu(LiveOpsController events) : IMenuEvents
{
    private LiveOpsBanner? _banner;

    public event Action? RequestToShowPopup;

    public bool IsPopupOpen => events.IsEnabled && events.WindowsManager.IsOpened<EventFinishedPopUpVc>();

    public IMenuBanner PutBanner(Node place)
    {
        var banner = _banner = LiveOpsBanner.Put(place, events);
        banner.RequestToShowPopup += () => RequestToShowPopup?.Invoke();
        return new Banner(banner);
    }

    public void ShowPopup() => _banner?.ShowPopup();

    private sealed class Banner(LiveOpsBanner banner) : IMenuBanner
    {
        public void Show() => banner.Show();

        public void Hide() => banner.Hide();

        public void Subscribe() => banner.Subscribe();

        public void Unsubscribe() => banner.Unsubscribe();
    }
}
