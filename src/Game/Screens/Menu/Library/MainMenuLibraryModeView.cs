namespace Twinsight.Game;

/// <summary>What a player sees of the library.</summary>
public sealed class MainMenuLibraryModeView : MainMenuViewBase
{
    private const float NameSize = 44;

    private readonly TooltipView _tooltip;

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
        var view = new MainMenuLibraryModeView(frame, TopPanel.Put(frame, hasCoins), TooltipView.Put(window, "level_locked"),
            (place, onClick) => MainMenuLibrary.Put(place, previews, onClick, frame.Screen.Ground));
        // Each keeps its place, where the player looks for it.
        foreach (var feature in (ReadOnlySpan<IMenuFeature?>)[features.Daily, features.Events, features.Goals, features.Tournament])
            if (feature != null) frame.PutBanner(feature, view.MainMenuLibrary.AddSlide());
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
}
