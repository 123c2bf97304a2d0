namespace Twinsight.Game.UI;

/// <summary>What a player sees of a level: the two pictures, a status bar for its rules, the hint button and the room for a banner.</summary>
public sealed class GameWindowView(
    GameImagesController images, StatusBarFrame frame, HintButtonView hint, AdaptiveBannerRect banner, ImagesPanelFitter fitter, Flights flights, Curtain curtain,
    GameScreenInterAnimation interstitial)
    : AbstractWindowView, IShowAnimation
{
    private const float AnimationElementTime = 0.4f, ShowSeconds = 0.3f;

    private BaseStatusBar? _statusBar;

    public GameImagesController GameImagesController => images;

    public HintButtonView HintButtonView => hint;

    public Flights Flights => flights;

    public GameScreenInterAnimation GameScreenInterAnimation => interstitial;

    public BaseStatusBar Bar => _statusBar ?? throw new InvalidOperationException("The level's screen has no status bar yet: call ShowStatusBar first.");

    public static GameWindowView Build(Node window)
    {
        window.Add(new Ground());
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var images = GameImagesController.Put(safe);
        var hint = HintButtonView.Put(safe);
        var banner = AdaptiveBannerRect.Put(safe);
        var frame = StatusBarFrame.Put(safe);
        var fitter = safe.Add(new ImagesPanelFitter(images.Prints, hint.Node, banner));
        return new GameWindowView(images, frame, hint, banner, fitter, Flights.Put(window), Curtain.Put(window), GameScreenInterAnimation.Put(window, safe))
        {
            MultiTouch = QuorUiMultiTouch.Enabled,
        };
    }

    /// <summary>Puts up the status bar of a kind, in place of the one before.</summary>
    public void ShowStatusBar(GameWindowStatusBar type, StatusBarData initData)
    {
        _statusBar?.Node.DestroyNow();
        _statusBar = type switch
        {
            GameWindowStatusBar.Lives => LivesStatusBar.Put(frame),
            GameWindowStatusBar.ComboWithCounter => ComboProgressStatusBar.Put(frame),
            GameWindowStatusBar.ComboWithoutCounter => ComboLivesStatusBar.Put(frame),
            GameWindowStatusBar.ComboWithTimer => ComboTimerStatusBar.Put(frame),
            _ => DefaultStatusBar.Put(frame),
        };
        _statusBar.Init(initData);
        _statusBar.Show();
    }

    public void SetBannerPanelState(bool state)
    {
        banner.Node.Active = state;
        fitter.Fit();
    }

    /// <summary>Celebrates star by star, over the marks on the pictures too.</summary>
    public IEnumerator<Wait> WinAnimationRoutine(Action onComplete, IReadOnlyList<ClickItem> items)
    {
        for (int i = 0; i < Bar.StarsCount; i++)
        {
            Bar.StarWinAnimationStarPosition(i, AnimationElementTime);
            if (i < items.Count) items[i].StartWinAnimation(AnimationElementTime);
            SoundsManager.PlayFindObject(i + 1);
            yield return Wait.Seconds(AnimationElementTime * 0.25);
        }
        yield return Wait.Seconds(AnimationElementTime * 2);
        onComplete();
    }

    /// <summary>The level is left.</summary>
    public void Clear()
    {
        _statusBar?.Hide();
        flights.Clear();
    }

    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        curtain.Open(ShowSeconds);
        Tween.Call(ShowSeconds, onComplete, this);
    }
}
