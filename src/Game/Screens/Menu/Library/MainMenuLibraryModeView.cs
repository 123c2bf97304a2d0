namespace Twinsight.Game;

/// <summary>What a player sees of the library.</summary>
public sealed class MainMenuLibraryModeView : MainMenuViewBase
{
    private const float NameSize = 44;

    private readonly TooltipView _tooltip;
    private readonly List<(IMenuFeature Feature, IMenuBanner Banner, Node Slide)> _slides = [];

    // As the player has seen them stand since the program began: nobody looks for a banner in another place after each level.
    private static readonly PerApp<List<IMenuFeature>> Order = new();

    private MainMenuLibraryModeView(
        MainMenuFrame frame, TopPanel panel, TooltipView tooltip, Func<Node, Action<ScrollItemLevelPreview>, MainMenuLibrary> putLibrary) : base(frame)
    {
        (TopPanel, _tooltip) = (panel, tooltip);
        MainMenuLibrary = putLibrary(frame.Screen.Body, item => LevelClicked?.Invoke(item));
    }

    public event Action<ScrollItemLevelPreview>? LevelClicked;

    public MainMenuLibrary MainMenuLibrary { get; }

    public TopPanel TopPanel { get; }

    /// <summary>Says at a level's cell why it can't be played yet.</summary>
    public void ShowTooltip(ScrollItemLevelPreview item) => _tooltip.Show(item.TooltipPlace);

    public static MainMenuLibraryModeView Build(Node window, MenuFeatures features, ILevelPreviews previews, bool hasCoins)
    {
        var frame = MainMenuFrame.Put(window, features);
        var bar = frame.Screen.Bar;
        if (!Measures.IsPhone) Wordmark.Put(bar, NameSize);
        // On a phone it stands between two round buttons; without the right one it takes that one's place.
        bool isBetween = Measures.IsPhone && frame.Awards != null;
        var panel = TopPanel.Put(isBetween ? bar : frame.Screen.Right, hasCoins);
        if (!isBetween) panel.Node.ToBack();
        var view = new MainMenuLibraryModeView(frame, panel, TooltipView.Put(window, "level_locked"),
            (place, onClick) => MainMenuLibrary.Put(place, previews, onClick, frame.Screen.Ground));
        foreach (var feature in (ReadOnlySpan<IMenuFeature?>)[features.Daily, features.Goals, features.Tournament, features.Events, features.Ways])
        {
            if (feature == null) continue;
            var slide = view.MainMenuLibrary.AddSlide();
            view._slides.Add((feature, frame.PutBanner(feature, slide), slide));
        }
        return view;
    }

    public override void Subscribe()
    {
        base.Subscribe();
        MainMenuLibrary.IsWaiting = true;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        MainMenuLibrary.IsWaiting = false;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        var order = Order.Value ??= [];
        // The last ones are out of view, on a phone all but the first: what is begun, new or ends soon comes first, and last what is done.
        var coming = _slides.Where(s => s.Slide.Active && !order.Contains(s.Feature))
            .OrderBy(static s => s.Banner.IsDone).ThenBy(static s => !s.Banner.IsBegun && !s.Banner.IsNew).ThenBy(static s => s.Banner.Ends);
        // What comes later than the others comes before them, also while the menu is open.
        order.InsertRange(0, coming.Select(static s => s.Feature).ToList());
        foreach (var (_, _, slide) in _slides.OrderBy(s => order.IndexOf(s.Feature))) slide.ToFront();
    }
}
