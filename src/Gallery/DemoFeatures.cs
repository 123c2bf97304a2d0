/*
 * Fills the menus' feature slots with banners that show sample values. Each nested class is both
 * the feature and its banner: PutBanner builds the view under the given node, sets it up and
 * returns the same object. The remaining members have empty bodies or fixed answers, so a menu can
 * call them in any order without changing anything.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>Made-up features that only have a banner, to show the menus with all banners.</summary>
internal static class DemoFeatures
{
    /// <summary>
    /// These objects are created once and shared by all menus that take them from here, so the
    /// nested classes must not keep anything that belongs to a single menu.
    /// </summary>
    public static readonly MenuFeatures All = new()
    {
        Events = new Feature("event_lantern_title", Words.Format("time_left", 19, 5), "clock", "common_play", "lantern-color", MenuBanner.Event),
        Tournament = new DemoTournamentFeature(),
        Daily = new Daily(),
        Goals = new Goals(),
        Awards = new Feature("", "", "", "", "", MenuBanner.Event),
    };

    /// <summary>The "coming soon" banner that menus show while there is no event.</summary>
    internal sealed class NoEvent : IMenuEvents, IMenuBanner
    {
        /// <summary>
        /// The empty accessors satisfy the interface without storing handlers: subscribing is
        /// allowed, but nothing can raise the event.
        /// </summary>
        public event Action? RequestToShowPopup { add { } remove { } }

        public bool IsShowingPopup => false;

        public IMenuBanner PutBanner(Node place)
        {
            ComingSoonLiveOpsBanner.Put(place).SetActive(true, animated: false);
            return this;
        }

        public void ShowPopup() { }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }

    private sealed class Daily : IMenuDailyChallenge, IMenuBanner
    {
        public IMenuBanner PutBanner(Node place)
        {
            DailyChallengeBanner.Put(place).Show(new DateTime(2024, 5, 15), 1 / 3f);
            return this;
        }

        public void OpenCalendar() { }

        public void StartTodaysLevel() { }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }

    private sealed class Goals : IMenuGoals, IMenuBanner
    {
        public IMenuBanner PutBanner(Node place)
        {
            // A place without an Arranger counts as a slide and gets the compact widget; a place
            // with one gets it only on phones.
            bool isSlide = place.Get<Arranger>() == null;
            var view = TodaysGoalsWidgetView.Put(place, isCompact: isSlide || Measures.IsPhone);
            GoalsPages.Show(view, TodaysGoalsWidgetState.Goals);
            return this;
        }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }
    }

    private sealed class Feature(Words title, Words chip, string icon, Words button, string art, BannerColors colors)
        : IMenuEvents, IMenuAwards, IMenuBanner
    {
        public event Action? RequestToShowPopup { add { } remove { } }

        public event Action? UnwatchedCountChanged { add { } remove { } }

        public bool IsShowingPopup => false;

        public IMenuBanner PutBanner(Node place)
        {
            var banner = MenuBanner.Put(place, colors, title, chip, icon, button);
            banner.Node.Stretch();
            // Reads the art's width after Stretch, because a width read earlier could differ from
            // the final one.
            Pictures.Icon(banner.Art, art, banner.Art.Width);
            return this;
        }

        public void Show() { }

        public void Hide() { }

        public void Subscribe() { }

        public void Unsubscribe() { }

        public void ShowPopup() { }

        public int GetTotalUnwatched() => 3;

        public void Open(IWindowsManager windows) { }
    }
}
