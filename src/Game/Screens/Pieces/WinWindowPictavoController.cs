/*
 * Ends a finished picture by moving the game's own table into this window rather than drawing a
 * copy. Open stores the game window, and AfterShow then hands its table to the view, which docks
 * it over a placeholder node and starts rays, confetti and keys. OnResize computes that
 * placeholder's rectangle, and the table follows it. Continue runs the way out in sequence: the
 * leaving animation, an interstitial, then the menu scene.
 */
namespace Twinsight.Game.Pictavo;

/// <summary>The window after a picture is finished. It shows the table on which the picture was put together.</summary>
public sealed class WinWindowPictavoController : AbstractWindowController<WinWindowPictavoView>, IOpen<GameWindowView>
{
    private const string Screen = "win_screen_pictavo", MusicMuteReason = "winscreen.ad";

    private readonly PictavoAnalytics _analytics = ProjectContext.Require<PictavoAnalytics>();
    private GameWindowView? _game;

    public override string ScreenId => "WinScreenPaintpair";

    public static WinWindowPictavoView Build(Node window) => new(window);

    public void Open(GameWindowView value) => _game = value;

    protected override void AfterShow()
    {
        // A table that is already attached means an earlier call did this work, so showing the
        // window again neither repeats the analytics nor restarts the docking.
        if (_view.Table != null || _game == null) return;
        _analytics.StartSource = _game.LevelPlay == null ? "" : "game_screen_pictavo";
        _analytics.SendScreenShow(Screen);
        _view.AttachPreview(_game.Table, ProjectContext.Require<PaintpairHelper>().PaintpairKeysPerLevel);
        _game.LevelPlay?.ResetScale();
    }

    protected override void OnSubscribe() => _view.ContinueButton.Subscribe(Continue);

    private void Continue()
    {
        _analytics.SendScreenAction(Screen, "continue", ProjectContext.Require<MainModel>().CurrentLevelModel?.TwsLevelData);
        // Unsubscribing first keeps a second press during the leaving animation from requesting
        // another ad and scene load.
        Unsubscribe();
        _view.StartHideAnimation(static () => ProjectContext.Require<AdvertiseManager>().ShowInterstitial(
            AdsPlacements.win_main, GameModeType.Pictavo, MusicMuteReason, static () => ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu)));
    }
}

/// <summary>The view of the window after a finished picture: the picture with rays and confetti, and a button to continue.</summary>
public sealed class WinWindowPictavoView : AbstractWindowView
{
    private const float Ratio = 5 / 7f, LeavingScale = 0.7f;
    private const double DockSeconds = 0.7, ButtonSeconds = 0.3, LeaveSeconds = 0.3, ConfettiSeconds = 3.5, ConfettiFade = 1;

    private readonly ScreenBackground _background;
    private readonly Node _body, _place, _rays;
    private readonly Text _title;

    internal WinWindowPictavoView(Node window)
    {
        _background = window.Add(ScreenBackground.CreateForTransition());
        _body = new Node("Body", window).Stretch();
        _rays = Rays.Put(_body, background: _background).Node;
        var safe = new Node("Safe", window).Stretch();
        safe.Add(new SafeAreaContent());
        _title = Labels.Display(safe, "dc_congrats").AsHeadline(ButtonColors.Coral);
        _place = new Node("Picture", safe);
        ContinueButton = Buttons.Primary(safe, "win_continue", "chevron-right", ButtonSize.Large);
        ContinueButton.Node.Name = "Next";
        ContinueButton.Button.IsCancel = true;
    }

    public SimpleButton ContinueButton { get; }

    /// <summary>The table with the picture; null until there is one.</summary>
    public GameView? Table { get; private set; }

    /// <summary>Takes over a finished picture, which glides into its place in this window.</summary>
    /// <param name="keys">The number of keys earned with the picture.</param>
    public void AttachPreview(GameView table, int keys)
    {
        Table = table;
        if (table.EdgeColors is { } colors) _background.Tint(colors, seconds: 0);
        var confetti = Confetti.Put(_body);
        confetti.AvoidedNodes = [_title.Node];
        table.ShowIn(_body);
        table.AttachLevelToRectNode(_place, DockSeconds);
        KeysCounterOnWin.Put(_place, keys);
        var button = ContinueButton.Node.GetOrAdd<Group>();
        button.Alpha = 0;
        // Transparency alone would not stop clicks, so input is blocked too. It returns when the
        // fade starts at 0.7 seconds, not when it ends at 1.0.
        button.Interactable = button.CatchesInput = false;
        button.AlphaTo(1, ButtonSeconds).After(DockSeconds).OnStart(() => button.Interactable = button.CatchesInput = true);
        SoundsManager.PlaySound(SoundType.WinScreen);
        Tween.Call(ConfettiSeconds, () => confetti.FadeOut(ConfettiFade), confetti);
    }

    /// <summary>Lets the picture shrink into the distance, together with the keys on its corner.</summary>
    public void StartHideAnimation(Action onComplete)
    {
        _place.ScaleTo(LeavingScale, LeaveSeconds).Ease(Easing.OutSine);
        // The table was shown in the body, not under the placeholder, so scaling the placeholder
        // shrinks only the keys. The picture already has a scale of its own, hence the
        // multiplication: 0.5 becomes 0.35.
        if (Table is { } table) table.Picture.ScaleTo(table.Picture.Scale * LeavingScale, LeaveSeconds).Ease(Easing.OutSine);
        Tween.Call(LeaveSeconds, onComplete, this);
    }

    protected override void OnResize()
    {
        float width = Node.Width, height = Node.Height, edge = Measures.Of(24, phone: 16);
        float above = Measures.Of(112, phone: 86), below = Measures.Of(136, phone: 108);
        // The tighter of height and width decides. With the phone measures, a 400 by 800 window
        // leaves 606 in height, but the width allows only 368 * 7 / 5 = 515.2, so the picture is
        // 368 by 515.2 and is centred in the free height.
        float high = Math.Min(height - above - below, (width - 2 * edge) / Ratio);
        _title.AtMiddle(Measures.Of(26, phone: 22), width - 2 * edge);
        _place.At((width - high * Ratio) / 2, above + (height - above - below - high) / 2, high * Ratio, high);
        // The rays and the placeholder have different parents, and the safe area may be inset, so
        // the centre is converted through screen coordinates. This needs the placeholder's new
        // rectangle from the line before.
        _rays.LocalPosition = _body.FromScreen(_place.ToScreen(_place.Rect.Middle));
        ContinueButton.AtMiddle(height - Measures.Of(100, phone: 84), Measures.Of(300, phone: Math.Min(width - 2 * edge, WinPage.MaxPhoneWidth)));
        // Zero seconds makes an attached picture follow the new layout at once instead of gliding
        // again.
        Table?.AttachLevelToRectNode(_place, 0);
    }
}
