namespace Twinsight.Game;

/// <summary>Covers the game's scene while a level is being downloaded.</summary>
public sealed class LoadLevelController : AbstractWindowController<LoadLevelView>, IOpen<LoadLevelSettings>
{
    private LoadLevelSettings _settings = new();

    public override string ScreenId => "LoadLevel";

    public static LoadLevelView Build(Node window)
    {
        var screen = ScreenFrame.Put(window, hasBack: false, isBetween: true);
        var back = Buttons.Round(screen.Left, "back");
        var middle = new Node("Middle", window).Stretch();
        var magnifier = MagnifierAnimation.Put(middle).Node;
        var bar = ProgressBar.Put(middle, 0);
        (bar.Node.Size, bar.Node.Offset) = (new Vector2(Measures.Of(320, phone: 240), 12), new Vector2(0, -130));
        var text = Labels.H3(middle, CommonTexts.Loading);
        (text.Wraps, text.Node.Offset) = (false, new Vector2(0, -130));
        return new LoadLevelView(back, bar, text, middle, magnifier, [screen.Left.Add(new Group()), middle.Add(new Group())]);
    }

    public void Open(LoadLevelSettings value) => _settings = value;

    /// <summary>Shows the downloaded part of the level, from 0 to 1.</summary>
    public void SetBarValue(float value) => _view.Bar.Value = value;

    protected override void Fill()
    {
        _view.Back.Node.Active = _settings.ShowBackButton;
        _view.Text.Node.Active = _settings.ShowLoadingText;
        _view.Bar.Node.Active = !_settings.ShowLoadingText;
        _view.Bar.Show(0);
        // With the text, a download is sure to take a while, so the screen appears soon. A level may be ready before it has to appear.
        _view.FadeInAfter(_settings.ShowLoadingText ? 0.2 : 1);
    }

    protected override void OnSubscribe()
    {
        _manager.OnEscape = GoBack;
        _view.Back.Subscribe(GoBack);
    }

    protected override void OnUnsubscribe()
    {
        FlyingPrint.Current?.IsAwaited = false;
        FlyingPrint.Current?.FadeUnlessAwaited(extraSeconds: 0.3);
    }

    private void GoBack()
    {
        if (_settings.BackButtonAction is { } back) back();
        else ProjectContext.Require<SceneLoadHelper>().LoadScene(Scenes.Menu);
    }
}

/// <summary>The arguments for opening the loading screen.</summary>
public sealed record LoadLevelSettings
{
    /// <summary>Whether there is a back button. The back key works without it too.</summary>
    public bool ShowBackButton { get; init; } = true;

    /// <summary>Whether a text is shown instead of the progress bar.</summary>
    public bool ShowLoadingText { get; init; }

    /// <summary>The action of the back button; by default it opens the menu.</summary>
    public Action? BackButtonAction { get; init; }
}

/// <summary>The view of the loading screen.</summary>
public sealed class LoadLevelView(SimpleButton back, ProgressBar bar, Text text, Node middle, Node magnifier, Group[] parts) : AbstractWindowView
{
    private const double FadeSeconds = 0.2;

    public SimpleButton Back => back;

    public ProgressBar Bar => bar;

    public Text Text => text;

    /// <summary>Shows only the background for a moment, so that nothing flickers when the level is ready at once.</summary>
    internal void FadeInAfter(double delay)
    {
        FlyingPrint.Current?.IsAwaited = true;
        MakeRoomForPrint();
        foreach (var part in parts)
        {
            part.Alpha = 0;
            part.AlphaTo(1, FadeSeconds).After(delay);
        }
    }

    protected override void OnLateUpdate() => MakeRoomForPrint();

    /// <summary>Makes space for the level's own print, which waits in the middle as soon as it exists.</summary>
    private void MakeRoomForPrint()
    {
        bool hasPrint = FlyingPrint.Current != null;
        magnifier.Active = !hasPrint;
        middle.Offset = new Vector2(0, hasPrint ? 90 - LevelPictureLayout.In(Node.Size).Size.Y / 2 : 0);
    }
}
