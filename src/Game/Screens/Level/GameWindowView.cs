namespace Twinsight.Game.UI;

/// <summary>What a player sees of a level: the two pictures, a status bar for its rules, the hint button and the room for a banner.</summary>
public sealed class GameWindowView(
    Ground ground, GameImagesController images, StatusBarFrame frame, HintButtonView hint, AdaptiveBannerRect banner, ImagesPanelFitter fitter,
    Flights flights, Curtain curtain, GameScreenInterAnimation interstitial, Feast feast)
    : AbstractWindowView, IShowAnimation
{
    private const float AnimationElementTime = 0.4f, LandingSeconds = 1.6f, ShowSeconds = 0.3f, SplitSeconds = 0.25f, JoinSeconds = 0.45f, FadeSeconds = 0.2f;
    private const float LightSeconds = 0.4f, LightScale = 0.1f;

    private BaseStatusBar? _statusBar;

    public GameImagesController GameImagesController => images;

    public HintButtonView HintButtonView => hint;

    public Flights Flights => flights;

    public GameScreenInterAnimation GameScreenInterAnimation => interstitial;

    public BaseStatusBar Bar => _statusBar ?? throw new InvalidOperationException("The level's screen has no status bar yet: call ShowStatusBar first.");

    public static GameWindowView Build(Node window)
    {
        var ground = window.Add(new Ground());
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        var images = GameImagesController.Put(safe);
        var hint = HintButtonView.Put(safe);
        var banner = AdaptiveBannerRect.Put(safe);
        var frame = StatusBarFrame.Put(safe);
        var fitter = safe.Add(new ImagesPanelFitter(images.Prints, frame, hint.Node, banner, ground));
        return new GameWindowView(ground, images, frame, hint, banner, fitter, Flights.Put(window), Curtain.Put(window),
            GameScreenInterAnimation.Put(window, safe), window.Add(new Feast()))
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

    /// <summary>Celebrates star by star, over the marks on the pictures too, as soon as the last find has landed.</summary>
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
            // All stars at once would be a din.
            if (feast.IsCut) SoundsManager.StopAll();
            Join(items, onComplete);
        });
        feast.Begin(isFirst);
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
        Run(Reflecting());
        if (Opening.Current is { } opening)
        {
            // Two prints and nothing else, until something is found or missed. Nobody's time runs out unseen, though.
            if (Bar.Timer == null) frame.Node.Need<Group>().Alpha = 0;
            opening.Reveal(images.Prints, print => images.TakePicture(print, hasMarks: true));
            onComplete();
            return;
        }
        if (FlyingPrint.Current is { } print)
        {
            curtain.Close();
            Run(TakeIn(print, ProjectContext.Require<LevelReader>().Square));
            onComplete();
            return;
        }
        BetweenScenes.Open(curtain, ShowSeconds);
        BetweenScenes.Arrive();
        Tween.Call(ShowSeconds, onComplete, this);
    }

    /// <summary>The level is left, and its picture goes ahead.</summary>
    /// <param name="level">Its address.</param>
    /// <param name="square">The part of the picture that stands for it in menus.</param>
    public void LetPrintRise(string level, SKRect? square)
    {
        using var picture = images.TakePicture(0, hasMarks: false);
        if (FlyingPrint.Current is { } coming) coming.TurnBack(picture, level, square);
        else FlyingPrint.Rise(images.Prints[0].Node, picture, level, square);
    }

    /// <summary>Something was found, or missed: the way out, the stars and the lives are there from now on.</summary>
    /// <returns>Whether they were not.</returns>
    public bool ShowBar()
    {
        var bar = frame.Node.Need<Group>();
        if (bar.Alpha > 0) return false;
        bar.AlphaTo(1, ShowSeconds);
        return true;
    }

    /// <summary>The ground takes a little of the pictures' colours when they are there.</summary>
    private IEnumerator<Wait> Reflecting()
    {
        yield return Wait.EndOfFrame;
        yield return Wait.Room;
        using var picture = images.TakePicture(0, hasMarks: false, LightScale);
        ground.Reflect(PictureLight.Of(picture), LightSeconds);
    }

    /// <summary>The print that has waited for the level becomes its two pictures. When they lie there, what belongs to the game appears.</summary>
    private IEnumerator<Wait> TakeIn(FlyingPrint print, SKRect? square)
    {
        // The level shows its cameras only after its screen.
        yield return Wait.EndOfFrame;
        if (print.IsDead) yield break;
        curtain.Remove();
        using Texture first = images.TakePicture(0, hasMarks: true), second = images.TakePicture(1, hasMarks: true);
        double still = print.Split(images.Prints[0].Node, first, images.Prints[1].Node, second, square, SplitSeconds);
        foreach (var part in (ReadOnlySpan<Node>)[frame.Node, hint.Node])
        {
            var group = part.Need<Group>();
            if (group.Alpha < 1) continue;
            group.Alpha = 0;
            group.AlphaTo(1, FadeSeconds).After(still);
        }
    }

    /// <summary>What belongs to the game goes, and both pictures become the one that the page after the win takes over.</summary>
    private void Join(IReadOnlyList<ClickItem> marks, Action then)
    {
        foreach (var mark in marks) mark.Fade(FadeSeconds / Feast.Pace);
        foreach (var part in (ReadOnlySpan<Node>)[frame.Node, hint.Node]) part.Need<Group>().AlphaTo(0, FadeSeconds);
        Tween.Call(FadeSeconds, () =>
        {
            using Texture first = images.TakePicture(0, hasMarks: false), second = images.TakePicture(1, hasMarks: false);
            FlyingPrint.Rise(images.Prints[0].Node, first).Join(images.Prints[1].Node, second, feast.IsCut ? 0 : JoinSeconds, then);
        }, this);
    }

    private void CelebrateStar(int star, IReadOnlyList<ClickItem> items)
    {
        Bar.StarWinAnimationStarPosition(star, AnimationElementTime);
        // The marks lie in the pictures, and not on the window that is hastened.
        if (star < items.Count) items[star].StartWinAnimation(AnimationElementTime / Feast.Pace);
        SoundsManager.PlayFindObject(star + 1);
    }
}
