namespace Twinsight.Game.Pictavo;

/// <summary>The way into the game of picture pieces: it loads a picture behind the loading window, and opens the scene in which it is played.</summary>
/// <remarks><c>PrepareGame(level, onFailed: PlayNext); StartGame();</c> Between the two there may be an ad.</remarks>
public sealed class GamePlayController
{
    private const double ErrorDelay = 1;

    private readonly LoadingWindow _loadingWindow;
    private readonly MainModel _mainModel;
    private readonly Trash _trash;
    private Load? _load;

    // The picture of which the player was told last that it can't be played.
    private string? _told;
    private bool _hasPassedOver;

    public GamePlayController(LoadingWindow loadingWindow, MainModel mainModel, Trash trash)
    {
        (_loadingWindow, _mainModel, _trash) = (loadingWindow, mainModel, trash);
        loadingWindow.BackEvent += OnBack;
    }

    /// <summary>The picture that was loaded last, with all its pieces. It stands outside of all scenes until one takes it.</summary>
    public Node? CurrentLevelObject { get; set; }

    /// <param name="onFailed">The picture can't be played and counts as done. Hears whether its file could not be fetched (else it is damaged).</param>
    public void PrepareGame(LevelModel levelModel, Action<bool>? onFailed)
    {
        _load?.IsCancelled = true;
        _load = new Load(levelModel, onFailed);
        // What the picture's screen needs at once, and takes long the first time.
        Drawings.Prepare("hand");
        BinaryDataManager.Prepare();
        _loadingWindow.Show(showBackButton: true);
    }

    /// <summary>Loads what was prepared; nothing happens if the player has gone back meanwhile.</summary>
    public void StartGame()
    {
        if (_load is not { IsCancelled: false } load) return;
        _mainModel.CurrentLevelModel = load.Level;
        _mainModel.Clear();
        _ = Play(load);
    }

    private async Task Play(Load load)
    {
        try
        {
            var template = await ProjectContext.Require<ArtLevelLoader>().LoadLevel(load.Level.TwsLevelData);
            if (!load.IsCancelled) Begin(template);
        }
        catch (Exception e)
        {
            Fail(load, e);
        }
    }

    private void Begin(Template template)
    {
        var level = template.Create(DontDestroySceneNode.Instance);
        (_told, _hasPassedOver) = (null, false);
        level.Active = false;
        CurrentLevelObject = level;
        SceneHelper.LoadScene(Scenes.GamePictavo, static () => PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic)));
    }

    /// <summary>The next picture takes the place of this one, or the player is told in the menu.</summary>
    private void Fail(Load load, Exception reason)
    {
        var level = load.Level.TwsLevelData;
        if (reason is not DownloadException) Log.Error($"The picture '{level.ContentUrl}' can't be shown.", reason);
        if (load.IsCancelled) return;
        var type = WebRequestErrorHandler.GetErrorType(reason);
        bool liesWithPicture = reason is not DownloadException || type == WebRequestErrorType.FileNotFound;
        if (liesWithPicture && CanPassOver(load.Level))
        {
            PassOver(load, isMissing: reason is DownloadException);
            return;
        }
        load.IsCancelled = true;
        _told = level.Id;
        _trash.LevelError = type switch
        {
            WebRequestErrorType.DiskFull => LevelError.DiskFull,
            WebRequestErrorType.Held => LevelError.SomethingWrong,
            _ => liesWithPicture ? LevelError.SomethingWrong : LevelError.NoNetwork,
        };
        GoToMenu();
    }

    /// <summary>Whether the next picture may take the place of one that can't be played.</summary>
    /// <remarks>
    /// One may be missing or damaged everywhere. With another one the fault lies elsewhere, and would take them all.
    /// Whoever has begun one is told first, and may try again.
    /// </remarks>
    private bool CanPassOver(LevelModel level) => !_hasPassedOver && (!level.Data.IsInProcess || _told == level.TwsLevelData.Id);

    private void PassOver(Load load, bool isMissing)
    {
        _hasPassedOver = true;
        new LevelCompletedCommand(withError: true).Execute(load.Level);
        Tween.Call(ErrorDelay, () =>
        {
            if (load.IsCancelled) return;
            // Whoever hears of it may prepare the next picture at once.
            _loadingWindow.Hide();
            load.OnFailed?.Invoke(isMissing);
        }).InRealTime();
    }

    private void OnBack()
    {
        _load?.IsCancelled = true;
        GoToMenu();
    }

    private void GoToMenu() => SceneHelper.LoadScene(Scenes.Menu, _loadingWindow.Hide);

    private sealed record Load(LevelModel Level, Action<bool>? OnFailed)
    {
        /// <summary>Each has its own mark: one that the player has left must not disturb the next.</summary>
        public bool IsCancelled { get; set; }
    }
}
