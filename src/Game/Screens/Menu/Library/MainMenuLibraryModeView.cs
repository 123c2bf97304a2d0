/*
 * Assembles the library screen from the menu frame, the top panel, the tooltip and the level list,
 * and passes clicks on pictures on to its subscribers. Build creates the parts first and then
 * gives each available feature a banner slide above the list. The play icons pulse only between
 * Subscribe and OnUnsubscribe.
 */
namespace Twinsight.Game;

/// <summary>The view of the library menu.</summary>
public sealed class MainMenuLibraryModeView : MainMenuViewBase
{
    private const float NameSize = 44;

    private readonly TooltipView _tooltip;

    /// <summary>
    /// The library comes as a factory, because it needs a click callback that raises this
    /// instance's event.
    /// </summary>
    private MainMenuLibraryModeView(
        MainMenuFrame frame, TopPanel panel, TooltipView tooltip, Func<Node, Action<ScrollItemLevelPreview>, MainMenuLibrary> putLibrary) : base(frame)
    {
        (TopPanel, _tooltip) = (panel, tooltip);
        // The event is read at each click, so handlers that are added after construction are
        // reached too, and a click without handlers does nothing.
        MainMenuLibrary = putLibrary(frame.Screen.Body, item => LevelClicked?.Invoke(item));
    }

    public event Action<ScrollItemLevelPreview>? LevelClicked;

    public MainMenuLibrary MainMenuLibrary { get; }

    public TopPanel TopPanel { get; }

    /// <summary>Shows at a level's cell why the level can't be played yet.</summary>
    public void ShowTooltip(ScrollItemLevelPreview item) => _tooltip.Show(item.TooltipPlace);

    public static MainMenuLibraryModeView Build(Node window, MenuFeatures features, ILevelPreviews previews, bool hasCoins)
    {
        var frame = MainMenuFrame.Put(window, features);
        var bar = frame.Screen.Bar;
        // Phones get no wordmark in the bar.
        if (!Measures.IsPhone) Wordmark.Put(bar, NameSize);
        var view = new MainMenuLibraryModeView(frame, TopPanel.Put(frame, hasCoins), TooltipView.Put(window, "level_locked"),
            (place, onClick) => MainMenuLibrary.Put(place, previews, onClick, frame.Screen.Background));
        // The order is fixed, so that the player finds each banner in its usual place.
        foreach (var feature in (ReadOnlySpan<IMenuFeature?>)[features.Daily, features.Events, features.Goals, features.Tournament])
            if (feature != null) frame.PutBanner(feature, view.MainMenuLibrary.AddSlide());
        return view;
    }

    public override void Subscribe()
    {
        base.Subscribe();
        MainMenuLibrary.IsPlayIconPulsing = true;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        MainMenuLibrary.IsPlayIconPulsing = false;
    }
}
