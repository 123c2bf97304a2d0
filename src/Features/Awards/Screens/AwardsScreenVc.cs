/*
 * Builds the cabinet window and keeps its segments, pages and notices on the same tab. Build
 * creates both tabs, and Fill then picks the ones to show and fills only the current one. Clicks
 * go through Select and swipes through OnSwiped, and both end in Show, which updates the segment,
 * the notices, the list and the badges. A neighbouring tab is filled only when a drag brings it
 * near, and AfterHide empties the tabs again when the window is no longer shown.
 */
namespace Twinsight.Awards;

/// <summary>The window of the trophy cabinet, with the cups of the daily challenge and the awards from events and tournaments.</summary>
public sealed class AwardsScreenVc : AbstractWindowViewController
{
    private const float Width = 760, Height = 688, SegmentsTop = 78, SegmentsHeight = 44;

    private readonly AwardsManager _awards;
    private readonly SimpleButton _done;
    private readonly SegmentedControlsV2 _segments;
    private readonly PagesViewer _pages;
    private readonly AwardsTab[] _allTabs;
    private readonly AwardsToastController _toast;

    /// <summary>
    /// The tabs on offer, in the order of GetAllTabs. The segments, the pages and _currentIndex all
    /// count in this list, not in _allTabs.
    /// </summary>
    private List<AwardsTab> _tabs = [];
    private int _currentIndex;

    private AwardsScreenVc(AwardsManager awards, SimpleButton done, SegmentedControlsV2 segments, PagesViewer pages, AwardsTab[] tabs, ToastController toast)
    {
        (_awards, _done, _segments, _pages, _allTabs) = (awards, done, segments, pages, tabs);
        _toast = new AwardsToastController(awards, toast);
        // Here and not in OnSubscribe, because a swipe continues below an alert that opens during it.
        pages.DragStarted += ShowNeighbours;
        pages.PageChanged += OnSwiped;
    }

    public override string ScreenId => "awards_screen";

    /// <summary>
    /// Needs at least one entry in _tabs; Fill returns early on an empty list before it reads this.
    /// </summary>
    private AwardsTab Current => _tabs[_currentIndex];

    /// <summary>Opens the cabinet; it slides in from below.</summary>
    public static void Open(IWindowsManager windows) =>
        windows.Open<AwardsScreenVc>(new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp), isPopup: true);

    public static AwardsScreenVc Build(Node window)
    {
        var awards = AwardsManager.Instance;
        var sheet = PopupFrame.PutSheet(window, AwardTexts.Title, CommonTexts.Done, Width, Height);
        sheet.Node.GetOrAdd<Plate>().In(AwardsThemeColorsKey.awards_inner_bg);
        // By default, this button does the same as Escape. OnSubscribe makes Escape press the button instead, so that both play the click sound.
        sheet.Done.UnsubscribeAll();
        float edge = Measures.Of(24, phone: 16);
        var pages = PagesViewer.Put(sheet.Node);
        // The Read functions run each time a tab is filled, not here, so a refreshed tab gets the
        // manager's awards of that moment.
        AwardsTab[] tabs =
        [
            AwardsTab.Put(pages.AddPage("Challenges"), new AwardsTab.TabSettings(AwardsTabType.Challenges, () => CupsOf(awards), PutShelf,
                cell => ChallengeCellView.Put(cell, awards), ChallengeCellView.Height, BetweenRows: 30, BetweenYears: 16), edge),
            AwardsTab.Put(pages.AddPage("Events"), new AwardsTab.TabSettings(AwardsTabType.Events, () => MedalsOf(awards), PutRail,
                cell => EventCellView.Put(cell, awards), EventCellView.Height, BetweenRows: 24, BetweenYears: 24, EmptyEventsTab.Put), edge),
        ];
        var segments = Segments.Put(sheet.Node);
        segments.Node.Stretch(edge, 0, edge).Inset(Edge.Top, SegmentsTop, SegmentsHeight);
        // Notices must not cover the title and the tabs.
        var notices = new Node("Notices", sheet.Node).Stretch(0, SegmentsTop + SegmentsHeight);
        return new AwardsScreenVc(awards, sheet.Done, segments, pages, tabs, Toast.Put(notices, colors: new ToastColors
        {
            Card = AwardsThemeColorsKey.awards_toast_bg,
            Disc = AwardsThemeColorsKey.awards_toast_icon_bg,
            Icon = AwardsThemeColorsKey.awards_toast_icon,
            Title = AwardsThemeColorsKey.awards_toast_title,
            Text = AwardsThemeColorsKey.awards_toast_description,
            Cross = AwardsThemeColorsKey.awards_toast_btn_bg,
            CrossIcon = AwardsThemeColorsKey.awards_toast_btn_icon,
        }));
    }

    /// <summary>Switches to a tab, if the cabinet shows it.</summary>
    public void Select(AwardsTabType type)
    {
        // The index is -1 for a tab that isn't on offer. That case and a repeated choice of the
        // current tab both end here, without turning a page or marking anything as seen.
        int index = _tabs.FindIndex(tab => tab.Type == type);
        if (index < 0 || index == _currentIndex) return;
        _pages.TurnTo(index);
        Show(index);
    }

    protected override void Fill()
    {
        Analytics.Open();
        var types = _awards.GetAllTabs();
        // Array.Find returns null for a type without a tab, such as None, and OfType drops these
        // nulls, so the indexes stay without gaps.
        _tabs = [.. types.Select(type => Array.Find(_allTabs, tab => tab.Type == type)).OfType<AwardsTab>()];
        // The index is kept from an earlier Fill, and the list may be shorter now: index 1 with a
        // single tab left goes back to 0.
        if (_currentIndex >= _tabs.Count) _currentIndex = 0;
        bool hasSegments = _tabs.Count > 1;
        _segments.SetPanelState(hasSegments);
        // Read the counts before the tab is marked as seen, so that its badge still shows the new awards.
        if (hasSegments)
        {
            var items = _tabs.ConvertAll(tab => new SegmentedControlsSetupV2.SegmentedControlsSetupItemV2(TitleOf(tab), GetBadgeText(tab)));
            // OnSubscribe connects the clicks by calling Subscribe on the segments, so Init is
            // told not to.
            _segments.Init(new SegmentedControlsSetupV2([.. items], OnTabClick, _currentIndex, subscribed: false));
        }
        // Without segments the pages move up to the sheet's head, into the space that the segments
        // would take.
        _pages.Node.Stretch(0, hasSegments ? SegmentsTop + SegmentsHeight : Sheet.Head);
        _pages.CanSwipe = hasSegments && _awards.Settings.EnabledSwipes;
        _pages.Show(_tabs.ConvertAll(static tab => tab.Node), _currentIndex);
        // Must come before SetAwardType, because it clears the visible types, and before
        // Current.Show, because filling the list requests pictures and a failure is noticed only
        // while the controller listens.
        _toast.OnShowScreen();
        if (_tabs.Count == 0) return;
        _awards.SetTabWatched(Current.Type);
        _toast.SetAwardType(GetAwardType(Current));
        Current.Show();
    }

    protected override void OnSubscribe()
    {
        _done.Subscribe(OnDone);
        _manager.OnEscape = _done.Button.Press;
        _segments.Subscribe();
        _awards.UnwatchedCountChanged += ShowCounts;
        _awards.CupAdded += RefreshCups;
        _toast.Subscribe();
    }

    protected override void OnUnsubscribe()
    {
        _segments.Unsubscribe();
        _awards.UnwatchedCountChanged -= ShowCounts;
        _awards.CupAdded -= RefreshCups;
        _toast.Unsubscribe();
    }

    protected override void AfterHide()
    {
        // The cabinet stays open below a popup.
        if (IsShown) return;
        _toast.OnHideScreen(animated: false);
        // Hide also resets IsShowed. Without that, the next opening would skip the filling and
        // keep the old list.
        foreach (var tab in _tabs) tab.Hide();
    }

    protected override void OnUnload() => _toast.OnUnloadScreen();

    /// <summary>
    /// Does nothing if the tab isn't on offer or isn't filled yet; in the latter case its first
    /// Show reads the new cup anyway.
    /// </summary>
    private void RefreshCups() => _tabs.Find(static tab => tab.Type == AwardsTabType.Challenges)?.Refresh();

    private void OnDone()
    {
        Analytics.Action(Analytics.AwardsActions.back);
        _manager.Back(new QuorTransition(QuorTransitionType.Back, QuorTransitionDirection.UpToDown));
        _toast.OnHideScreen(animated: true);
    }

    private void OnTabClick(int index)
    {
        ClickSound.Play();
        Select(_tabs[index].Type);
    }

    /// <summary>
    /// The pages have already turned under the finger, so this calls Show directly; Select would
    /// turn them once more.
    /// </summary>
    private void OnSwiped(int index)
    {
        ClickSound.Play();
        Show(index);
    }

    private void Show(int index)
    {
        _currentIndex = index;
        _segments.SelectControl(index, animated: true);
        _toast.SetAwardType(GetAwardType(Current));
        Current.Show();
        _awards.SetTabWatched(Current.Type);
        // Read after SetTabWatched, unlike in Fill, so that the badges take account of the tab
        // that was just opened.
        ShowCounts();
    }

    /// <summary>
    /// Fills the tabs that a drag can bring into view, so that they aren't blank during the swipe.
    /// With two tabs and index 0 the range is 0 to 1; the limits keep it inside the list. A type is
    /// added before its tab is filled, so that failures of its pictures count, and a page change
    /// narrows the types to one again.
    /// </summary>
    private void ShowNeighbours()
    {
        for (int i = Math.Max(0, _currentIndex - 1); i <= Math.Min(_tabs.Count - 1, _currentIndex + 1); i++)
        {
            _toast.AddAwardType(GetAwardType(_tabs[i]));
            _tabs[i].Show();
        }
    }

    private void ShowCounts()
    {
        for (int i = 0; i < _tabs.Count; i++) _segments.SetControlBadge(i, GetBadgeText(_tabs[i]), animated: true);
    }

    /// <summary>
    /// A count of 3 gives the text 3, while 0 gives null, which means no badge instead of a badge
    /// with a zero.
    /// </summary>
    private Words? GetBadgeText(AwardsTab tab) => _awards.GetUnwatchedCountByTab(tab.Type) is > 0 and var count ? count : null;

    private static Words TitleOf(AwardsTab tab) => tab.Type == AwardsTabType.Events ? AwardTexts.Events : AwardTexts.Challenges;

    private static AwardType GetAwardType(AwardsTab tab) => tab.Type == AwardsTabType.Events ? AwardType.Event : AwardType.Challenge;

    /// <summary>
    /// Sorts both levels with the newest first: 2024 before 2023, and December before January
    /// within a year.
    /// </summary>
    private static IEnumerable<(int, IReadOnlyList<AwardMeta>)> CupsOf(AwardsManager awards)
    {
        var years = awards.GetChallengesAwardsDictionary();
        foreach (int year in years.Keys.OrderDescending()) yield return (year, [.. years[year].OrderByDescending(static cup => cup.Month)]);
    }

    /// <summary>
    /// Sorts only the years; within a year the awards keep the order in which the manager returns
    /// them.
    /// </summary>
    private static IEnumerable<(int, IReadOnlyList<AwardMeta>)> MedalsOf(AwardsManager awards)
    {
        var years = awards.GetCollectedEventAwardsByYears();
        foreach (int year in years.Keys.OrderDescending()) yield return (year, years[year]);
    }

    private static void PutShelf(Node row) => WoodenParts.Put(row, ChallengeCellView.ShelfTop, 0, ChallengeCellView.ShelfTop);

    private static void PutRail(Node row) => WoodenParts.Put(row, 0, WoodenParts.Height, Measures.Of(126, phone: 88));
}
