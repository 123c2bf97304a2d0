namespace Twinsight.Game;

/// <summary>Lets the player choose between three ladders of levels, and starts the next level of the chosen one.</summary>
public sealed class DifficultySelectorController : AbstractWindowController<DifficultySelectorView>
{
    private const string MusicMuteReason = "difficultyselector";

    private readonly GameModeController _modes = ProjectContext.Require<GameModeController>();
    private readonly DifficultySelectorProgressManager _ladders = ProjectContext.Require<DifficultySelectorProgressManager>();
    private readonly LevelProgressProvider _levelProgress = ProjectContext.Require<LevelProgressProvider>();
    private readonly AdvertiseManager _ads = ProjectContext.Require<AdvertiseManager>();
    private readonly PreloadController _preloader = ProjectContext.Require<PreloadController>();

    public override string ScreenId => "ActionSheet";

    public static DifficultySelectorView Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("logo", Tone.HoneySoft), "difficulty_title");
        var easy = PutChoice(popup, "difficulty_easy", DifficultySelectorState.Easy);
        var medium = PutChoice(popup, "difficulty_medium", DifficultySelectorState.Medium);
        var hard = PutChoice(popup, "difficulty_hard", DifficultySelectorState.Hard);
        Buttons.Text(popup.Buttons, "difficulty_back").GoesBack();
        return new DifficultySelectorView(easy, medium, hard, ScreenCover.Put(window));
    }

    protected override void OnSubscribe()
    {
        _view.Cover.Remove();
        _view.Easy.Subscribe(StartGame, DifficultySelectorState.Easy);
        _view.Medium.Subscribe(StartGame, DifficultySelectorState.Medium);
        _view.Hard.Subscribe(StartGame, DifficultySelectorState.Hard);
    }

    private static SimpleButton PutChoice(PopupBody popup, Words words, DifficultySelectorState difficulty)
    {
        var button = Buttons.Secondary(popup.Buttons, words);
        DifficultyEyes.Put(button, difficulty);
        return button;
    }

    private void StartGame(DifficultySelectorState difficulty)
    {
        var level = _ladders.FindActualLevel(difficulty);
        // After the last level of a ladder the player gets random levels, which need a network connection.
        bool canStart = level == null
            ? ApplicationUtils.IsInternetConnection
            : _preloader.ShouldSkip(level) || _preloader.GetLevelState(level) == LevelState.Available;
        if (canStart) LoadGameWithAds(level, difficulty);
        else Alert.Show(AlertMessageType.NoInternet);
    }

    /// <param name="level">The next level of the ladder; null for a random one.</param>
    private void LoadGameWithAds(Level? level, DifficultySelectorState difficulty)
    {
        // Ignore further clicks.
        Unsubscribe();
        var mode = level == null ? GameModeType.Random : GameModeType.Default;
        bool isBegun = _levelProgress.Service.LevelProgress(level) > 0;
        _view.PlayHide(() => _ads.ShowInterstitial(isBegun ? AdsPlacements.game_continue : AdsPlacements.game_start, mode, MusicMuteReason, () =>
        {
            ProjectContext.Require<TwinsightAnalytics>().StartSource = "start";
            _modes.PlayRequest(mode, GameStartSource.Default, difficulty);
        }));
    }
}

/// <summary>The view of the popup in which the player chooses a difficulty.</summary>
public sealed class DifficultySelectorView(SimpleButton easy, SimpleButton medium, SimpleButton hard, ScreenCover cover) : AbstractWindowView
{
    private const float FadeSeconds = 0.3f;

    public SimpleButton Easy => easy;

    public SimpleButton Medium => medium;

    public SimpleButton Hard => hard;

    public ScreenCover Cover => cover;

    /// <summary>Fades out together with the menu below, because a level begins.</summary>
    public void PlayHide(Action then) => cover.HideWindow(FadeSeconds, then);
}
