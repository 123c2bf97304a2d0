/*
 * Builds the playing screen in its different modes and the popups that belong to it. PutLevel
 * makes the common part: the window, the pictures, the status bar and the number of found
 * differences; each page then sets its lives, timer and hint button. BuildCombo without steps
 * serves as the running level behind popups, the break animation and the banner. PutOverLevel and
 * PutForCoins add a window to it, the latter after raising the coin counter. Steps change the view
 * that the page has already built.
 */
using Twinsight.Game.Components;
using Twinsight.Game.UI;

namespace Twinsight.Gallery;

/// <summary>The screen on which levels are played, with each of its status bars and the popups that open over it.</summary>
internal static class GameScreenPages
{
    [GalleryPage("game-lives")]
    public static void BuildLives(Node page, PageSteps steps)
    {
        var view = PutLevel(page, GameWindowStatusBar.Lives, 7, found: 4, isCoinsMode: false);
        view.Bar.SetLives(3, 4);
        view.HintButtonView.SetState(HintButtonState.Count, 3);
        // The steps continue from the 4 found differences and are meant to be run in order: each
        // number is the new total, not an increase, and 7 is the total of this level.
        steps.Do("Find a difference", () => Find(view, 5))
            .Do("Lose a life", () => view.Bar.SetLives(2, 4))
            .Do("Find the last differences", () =>
            {
                Find(view, 6);
                Find(view, 7);
            });
    }

    [GalleryPage("game-combo")]
    public static void BuildCombo(Node page, PageSteps steps)
    {
        var view = BuildCombo(page);
        // The page owns these events and the bar listens to them, so the step can drive the bar
        // without a running game.
        var events = new ComboEvents();
        view.Bar.SubscribeToCombo(events);
        steps.Do("Let the time run out", () =>
        {
            events.UpdateCounters(15, 1);
            events.UpdateTimer(0);
        });
    }

    /// <summary>
    /// Builds the combo level without steps and returns its view, so that other pages can use it as
    /// a background or change it further.
    /// </summary>
    public static GameWindowView BuildCombo(Node page)
    {
        var view = PutLevel(page, GameWindowStatusBar.ComboWithCounter, 8, found: 5);
        view.Bar.SetLives(3, 3);
        // The progress bar is looked up below the status bar, which PutLevel has already switched
        // to the combo kind. If there is none, the call is skipped.
        view.Bar.Node.GetBelow<ComboGameProgressbar>()?.Show(15, 4, 0.64f, TokenType.Silver);
        view.HintButtonView.SetState(HintButtonState.Coins, DemoCoins.Price);
        return view;
    }

    [GalleryPage("game-timer")]
    public static void BuildTimer(Node page, PageSteps steps)
    {
        var view = PutLevel(page, GameWindowStatusBar.Default, 5, found: 2);
        // The time is in seconds, so 108 stands for 1:48. The timer can be null, which is why each
        // access to it is conditional.
        view.Bar.Timer?.SetTime(108);
        view.HintButtonView.SetState(HintButtonState.Ads, 0);
        steps.Do("Tap a wrong place", () => view.Bar.Timer?.MissClickAnimation(30, 1))
            .Do("Run out of time", () =>
            {
                // The time is set to 9 seconds before the animation starts, so that the warning
                // runs on a low value.
                view.Bar.Timer?.SetTime(9);
                view.Bar.Timer?.TimerAnimation(true, 0.25f);
            })
            .Do("Add a minute", () => view.Bar.Timer?.AddTimeAnimation(60, 1));
    }

    [GalleryPage("game-many")]
    public static void BuildMany(Node page)
    {
        var view = PutLevel(page, GameWindowStatusBar.Lives, 12, found: 7);
        view.Bar.SetLives(4, 5);
        view.HintButtonView.SetState(HintButtonState.Coins, DemoCoins.Price);
    }

    [GalleryPage("game-hint")]
    public static void BuildHint(Node page)
    {
        var view = PutLevel(page, GameWindowStatusBar.ComboWithoutCounter, 5, found: 0, isCoinsMode: false);
        view.Bar.SetLives(3, 3);
        view.HintButtonView.SetState(HintButtonState.Count, 1);
        // The component keeps the dark screen aligned with both pictures from here on; nothing
        // else on this page calls Show.
        page.Add(new HintPlace(view.GameImagesController, HintDarkScreen.Put(page)));
    }

    /// <summary>The break animation, with a step for each animal.</summary>
    [GalleryPage("break", Rest = 1.5)]
    public static void BuildBreak(Node page, PageSteps steps)
    {
        var screen = BuildCombo(page).Node;
        // Uses the node named "Safe" as the part to animate, and the whole screen when there is no
        // such node.
        var animation = GameScreenInterAnimation.Put(page, screen.Find("Safe") ?? screen);
        animation.HideUi(static () => { }, showEmotions: true);
        steps.Do("Continue", () => animation.ShowUi(static () => { }, showEmotions: true));
        // The first animal has come with the call above, so the loop starts at 1 and adds a step
        // for each remaining one.
        for (int i = 1; i < BreakAnimals.Count; i++) steps.Do("Next animal", () => animation.HideUi(static () => { }, showEmotions: true));
        steps.Do("Without animals", () => animation.HideUi(static () => { }, showEmotions: false))
            .Do("Continue", () => animation.ShowUi(static () => { }, showEmotions: false));
    }

    [GalleryPage("pause")]
    public static void BuildPause(Node page) => PutOverLevel(page, PauseWindowController.Build);

    /// <summary>A level with the ad banner below it.</summary>
    [GalleryPage("game-banner", IsScreen = false)]
    public static void BuildBanner(Node page)
    {
        var view = BuildCombo(page);
        // PutLevel has switched the banner panel off, so it has to be switched on after the level
        // is built.
        view.SetBannerPanelState(true);
        if (view.Node.GetBelow<AdaptiveBannerRect>() is { } banner) AdBanner.Fill(banner.Node);
    }

    [GalleryPage("second-chance")]
    public static void BuildLifeOffer(Node page) =>
        PutForCoins(page, CoinsRewardedPopupController.Build).ShowOffer(isLives: true, "lives_title", "lives_continue", DemoCoins.Price, "lives_start_again", 1);

    [GalleryPage("second-chance-time")]
    public static void BuildTimeOffer(Node page) =>
        PutForCoins(page, CoinsRewardedPopupController.Build).ShowOffer(isLives: false, "time_title", "lives_continue", DemoCoins.Price, "lives_start_again", 60);

    [GalleryPage("lose-points")]
    public static void BuildLosePoints(Node page) => PutForCoins(page, LoseTokensPopupController.Build).ShowOffer(TokenType.Silver, 12, DemoCoins.Price);

    /// <summary>
    /// Passes null where the coin offer passes a price, and uses PutOverLevel because the coin
    /// counter needn't rise above the popup.
    /// </summary>
    [GalleryPage("lose-points-video")]
    public static void BuildLosePointsVideo(Node page) => PutOverLevel(page, LoseTokensPopupController.Build).ShowOffer(TokenType.Gold, 60, null);

    [GalleryPage("old-status-bars", IsScreen = false)]
    public static void BuildOldBars(Node page)
    {
        page.Add(new ScreenBackground());
        for (int i = 0; i < 2; i++)
        {
            // Each bar gets its own screen node, the first from the top and the second from half
            // the page height. The index doubles as the kind of the bar.
            var bar = GameWindowStatusBarOld.Put(StatusBarFrame.Put(new Node("Screen", page).Stretch(top: i * page.Height / 2)),
                (GameWindowStatusBarOld.StatusBarType)i);
            bar.SetLevelName(Translate("content_level", 28), Translate("game_stage", 3));
            bar.CreateStars(5);
            bar.SetMode(isActiveTimer: i == 0, isActiveCoins: i == 0);
            bar.CreateLives(3);
            bar.SetFindedObjects(2);
            bar.SetCoinsCount(DemoCoins.Owned);
            bar.SetTime(108);
        }
    }

    /// <summary>
    /// Builds the level shared by these pages. The status bar is shown before its values are set,
    /// as its kind is chosen there. The banner panel is off at the end, and lives and the hint
    /// button are left to the caller.
    /// </summary>
    private static GameWindowView PutLevel(Node page, GameWindowStatusBar kind, int differences, int found, bool isCoinsMode = true)
    {
        var view = PutWindow(page, GameWindowView.Build);
        foreach (var print in view.GameImagesController.Prints) print.Image.Picture = DemoPictures.Level();
        // The background takes its colours from the edges of the level picture; with 0 seconds
        // they are there at once.
        view.Node.GetOrAdd<ScreenBackground>().Tint(PictureEdgeColors.Of(DemoPictures.Level()), seconds: 0);
        view.ShowStatusBar(kind, new StatusBarData
        {
            LevelText = Translate("content_level", 28),
            StageText = Translate("game_stage", 3),
            ObjToFind = differences,
            IsCoinsMode = isCoinsMode
        });
        view.Bar.SetCoins(DemoCoins.Owned);
        // Only the default bar runs in timer mode; the lives and combo bars get false.
        view.Bar.SetTimerMode(kind == GameWindowStatusBar.Default);
        view.Bar.SetFindObjects(found, useAnimation: false);
        view.SetBannerPanelState(false);
        return view;
    }

    /// <summary>Shows a window over a running level.</summary>
    internal static T PutOverLevel<T>(Node page, Func<Node, T> build) where T : Component
    {
        BuildCombo(page);
        return PutWindow(page, build);
    }

    /// <summary>Shows a popup that offers something for coins, with the level's coin counter visible above it.</summary>
    private static T PutForCoins<T>(Node page, Func<Node, T> build) where T : Component
    {
        BuildCombo(page).Bar.SetCoinsCounterLayerOrder(20);
        return PutWindow(page, build);
    }

    /// <summary>
    /// Reports a new total of found differences and lets the stars fly from the first picture. The
    /// start shifts sideways with the total: 0 for 5, 0.08 of the width for 6 and 0.16 for 7, so
    /// successive finds don't start at the same place.
    /// </summary>
    private static void Find(GameWindowView view, int count)
    {
        var picture = view.GameImagesController.Prints[0].Node;
        view.FlyingStars.SetFindObjectsWithParticle(view.Bar, count, picture.WorldPoint(new Vector2(picture.Width * (0.08f * count - 0.4f), 0)), null);
    }

    /// <summary>
    /// Without a translation the format is just {0}, so 28 gives "28".
    /// </summary>
    private static string Translate(string key, int number) => string.Format(LocalizationController.Instance?.GetValueByKey(key) ?? "{0}", number);

    /// <summary>Highlights the same place in both pictures, and follows the pictures when the layout moves them.</summary>
    private sealed class HintPlace(GameImagesController images, HintDarkScreen darkness) : Component
    {
        protected override void OnLateUpdate()
        {
            var screen = darkness.Node.Parent ?? Node;
            // Takes the same local point in each print through world space into the screen, and
            // then turns it into a share of the screen's size. With a left edge of -500 and a
            // width of 1000, a point at -250 becomes 0.25.
            darkness.Show([.. images.Prints.Select(print => (screen.FromWorld(print.Node.WorldPoint(new Vector2(40, 20))) - screen.Rect.Min) / screen.Size)]);
        }
    }
}
