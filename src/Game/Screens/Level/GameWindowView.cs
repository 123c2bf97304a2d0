namespace Twinsight.Game.UI;

/// <summary>The view of a level's screen: the two pictures, a status bar, the hint button and the space for a banner.</summary>
public sealed class GameWindowView(
    ScreenBackground background, GameImagesController images, StatusBarFrame frame, HintButtonView hint, AdaptiveBannerRect banner, ImagesPanelFitter fitter,
    FlyingStars flyingStars, ScreenCover cover, GameScreenInterAnimation interstitial, WinAnimationSpeed animationSpeed)
    : AbstractWindowView, IShowAnimation
{
    private const float AnimationElementTime = 0.4f, LandingSeconds = 1.6f, ShowSeconds = 0.3f, SplitSeconds = 0.25f, JoinSeconds = 0.45f, FadeSeconds = 0.2f;
    private const float TintSeconds = 0.4f, LightScale = 0.1f;

    private BaseStatusBar? _statusBar;

    public GameImagesController GameImagesController => images;

    public HintButtonView HintButtonView => hint;

    public FlyingStars FlyingStars => flyingStars;

    public GameScreenInterAnimation GameScreenInterAnimation => interstitial;

    public BaseStatusBar Bar => _statusBar ?? throw new InvalidOperationException("The level's screen has no status bar yet: call ShowStatusBar first.");

    public static GameWindowView Build(Node window)
    {
        var background = window.Add(new ScreenBackground());
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var images = GameImagesController.Put(safe);
        var hint = HintButtonView.Put(safe);
        var banner = AdaptiveBannerRect.Put(safe);
        var frame = StatusBarFrame.Put(safe);
        var fitter = safe.Add(new ImagesPanelFitter(images.Prints, frame, hint.Node, banner, background));
        return new GameWindowView(background, images, frame, hint, banner, fitter, FlyingStars.Put(window), ScreenCover.Put(window),
            GameScreenInterAnimation.Put(window, safe), window.Add(new WinAnimationSpeed()))
            {
                MultiTouch = QuorUiMultiTouch.Enabled,
            };
    }

    /// <summary>Creates a status bar of the given kind and removes the previous one.</summary>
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
        fitter.UpdateLayout();
    }

    /// <summary>Plays the win animation star by star, together with the marks on the pictures, when the star of the last find has arrived.</summary>
    /// <param name="isFirst">Whether this is the player's first win.</param>
    public void WinAnimationRoutine(IReadOnlyList<ClickItem> items, bool isFirst, Action onComplete)
    {
        var stars = new Sequence(this).Interval(LandingSeconds);
        for (int i = 0; i < Bar.StarsCount; i++)
        {
            int star = i;
            stars.Call(() => CelebrateStar(star, items)).Interval(AnimationElementTime * 0.25);
        }
        stars.Interval(AnimationElementTime).InRealTime().OnEnd(() =>
        {
            // When a click skips the animation, the sounds of all stars would play at once.
            if (animationSpeed.IsSkipped) SoundsManager.StopAll();
            JoinPictures(items, onComplete);
        });
        animationSpeed.Start(isFirst);
    }

    /// <summary>Clears the status bar and the flying stars when the level is left.</summary>
    public void Clear()
    {
        _statusBar?.Hide();
        flyingStars.Clear();
    }

    public void PlayShow(Action showLogic, Action onComplete)
    {
        showLogic();
        Run(TintBackground());
        if (FirstLevelTransition.Current is { } transition)
        {
            // The opening shows only the two pictures until the first find or miss. A clock stays visible, because its time is running.
            if (Bar.Timer == null) frame.Node.GetOrAdd<Group>().Alpha = 0;
            transition.Reveal(images.Prints, print => images.CapturePrint(print, hasMarks: true));
            onComplete();
            return;
        }
        if (FlyingPrint.Current is { } print)
        {
            cover.HideWindow();
            Run(SplitPrint(print, ProjectContext.Require<LevelReader>().Square));
            onComplete();
            return;
        }
        SceneTransition.Open(cover, ShowSeconds);
        SceneTransition.RemoveOldScreen();
        Tween.Call(ShowSeconds, onComplete, this);
    }

    /// <summary>Lets a picture of the level fly ahead to the menu when the level is left.</summary>
    /// <param name="level">The content address of the level.</param>
    /// <param name="square">The part of the picture that menus show.</param>
    public void FlyPrintToMenu(string level, SKRect? square)
    {
        using var picture = images.CapturePrint(0, hasMarks: false);
        if (FlyingPrint.Current is { } coming) coming.TurnBack(picture, level, square);
        else FlyingPrint.StartFrom(images.Prints[0].Node, picture, level, square);
    }

    /// <summary>Shows the status bar if it is still hidden, after the first find or miss.</summary>
    /// <returns>Whether the status bar was hidden.</returns>
    public bool EnsureStatusBarVisible()
    {
        var bar = frame.Node.GetOrAdd<Group>();
        if (bar.Alpha > 0) return false;
        bar.AlphaTo(1, ShowSeconds);
        return true;
    }

    /// <summary>Tints the background with the colours of the pictures when they are visible.</summary>
    private IEnumerator<Wait> TintBackground()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.IfFrameIsFull;
        using var picture = images.CapturePrint(0, hasMarks: false, LightScale);
        background.Tint(PictureEdgeColors.Of(picture), TintSeconds);
    }

    /// <summary>Turns the print shown during loading into the level's two pictures, then fades in the rest of the screen.</summary>
    private IEnumerator<Wait> SplitPrint(FlyingPrint print, SKRect? square)
    {
        // The cameras are only assigned after the screen has opened.
        yield return Wait.EndOfFrame;
        if (print.IsDestroyed) yield break;
        cover.Remove();
        using Texture first = images.CapturePrint(0, hasMarks: true), second = images.CapturePrint(1, hasMarks: true);
        double still = print.Split(images.Prints[0].Node, first, images.Prints[1].Node, second, square, SplitSeconds);
        foreach (var part in (ReadOnlySpan<Node>)[frame.Node, hint.Node])
        {
            var group = part.GetOrAdd<Group>();
            if (group.Alpha < 1) continue;
            group.Alpha = 0;
            group.AlphaTo(1, FadeSeconds).After(still);
        }
    }

    /// <summary>Fades out the marks and the controls, and joins the two pictures into the one that the win window takes over.</summary>
    private void JoinPictures(IReadOnlyList<ClickItem> marks, Action then)
    {
        foreach (var mark in marks) mark.Fade(FadeSeconds / WinAnimationSpeed.CurrentSpeed);
        foreach (var part in (ReadOnlySpan<Node>)[frame.Node, hint.Node]) part.GetOrAdd<Group>().AlphaTo(0, FadeSeconds);
        Tween.Call(FadeSeconds, () =>
        {
            using Texture first = images.CapturePrint(0, hasMarks: false), second = images.CapturePrint(1, hasMarks: false);
            FlyingPrint.StartFrom(images.Prints[0].Node, first).MergeWith(images.Prints[1].Node, second, animationSpeed.IsSkipped ? 0 : JoinSeconds, then);
        }, this);
    }

    private void CelebrateStar(int star, IReadOnlyList<ClickItem> items)
    {
        Bar.StarWinAnimationStarPosition(star, AnimationElementTime);
        // The marks are in the pictures, so the faster pace of the window's animations doesn't apply to them.
        if (star < items.Count) items[star].StartWinAnimation(AnimationElementTime / WinAnimationSpeed.CurrentSpeed);
        SoundsManager.PlayFindObject(star + 1);
    }
}
