namespace Twinsight.Game.Pictavo;

/// <summary>Starts the picture-pieces game: loads a picture behind the loading window, then opens the scene in which it is played.</summary>
/// <remarks><c>PrepareGame(level, onFailed: PlayNext); StartGame();</c> An ad may be shown between the two calls.</remarks>
public sealed class GamePlayController
{
    private const double ErrorDelay = 1;

    private readonly LoadingWindow _loadingWindow;
    private readonly MainModel _mainModel;
    private readonly Trash _trash;
    private Load? _load;

    // The id of the last picture for which the player saw an error in the menu.
    private string? _lastErrorLevelId;
    private bool _hasSkipped;

    public GamePlayController(LoadingWindow loadingWindow, MainModel mainModel, Trash trash)
    {
        (_loadingWindow, _mainModel, _trash) = (loadingWindow, mainModel, trash);
        loadingWindow.BackEvent += OnBack;
    }

    /// <summary>The root node of the picture loaded last. It belongs to no scene until one takes it.</summary>
    public Node? CurrentLevelObject { get; set; }

    /// <param name="onFailed">Called when an unplayable picture was skipped: true if its file could not be downloaded, false if it is damaged.</param>
    public void PrepareGame(LevelModel levelModel, Action<bool>? onFailed)
    {
        _load?.IsCancelled = true;
        _load = new Load(levelModel, onFailed);
        // Loaded in advance, because the picture's screen needs it at once and the first use takes long.
        Drawings.Preload("hand");
        BinaryDataManager.PrepareSerializers();
        _loadingWindow.Show(showBackButton: true);
    }

    /// <summary>Loads the prepared picture, unless the player has gone back in the meantime.</summary>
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
            if (!load.IsCancelled) OpenPicture(template);
        }
        catch (Exception e)
        {
            HandleFailure(load, e);
        }
    }

    private void OpenPicture(Template template)
    {
        var level = template.Create(DontDestroySceneNode.Instance);
        (_lastErrorLevelId, _hasSkipped) = (null, false);
        level.Active = false;
        CurrentLevelObject = level;
        SceneHelper.LoadScene(Scenes.GamePictavo, static () => PlaybackController.PlayPlaylist(nameof(EMusicType.GameMusic)));
    }

    /// <summary>Skips the picture, or shows the error in the menu.</summary>
    private void HandleFailure(Load load, Exception reason)
    {
        var level = load.Level.TwsLevelData;
        if (reason is not DownloadException) Log.Error($"The picture '{level.ContentUrl}' can't be shown.", reason);
        if (load.IsCancelled) return;
        var type = WebRequestErrorHandler.GetErrorType(reason);
        bool liesWithPicture = reason is not DownloadException || type == WebRequestErrorType.FileNotFound;
        if (liesWithPicture && CanSkip(load.Level))
        {
            SkipPicture(load, isMissing: reason is DownloadException);
            return;
        }
        load.IsCancelled = true;
        _lastErrorLevelId = level.Id;
        _trash.LevelError = type switch
        {
            WebRequestErrorType.DiskFull => LevelError.DiskFull,
            WebRequestErrorType.Held => LevelError.SomethingWrong,
            _ => liesWithPicture ? LevelError.SomethingWrong : LevelError.NoNetwork,
        };
        GoToMenu();
    }

    /// <summary>Whether a picture that can't be played may be skipped.</summary>
    /// <remarks>
    /// Only one picture in a row is skipped: if the next one fails too, the cause lies elsewhere, and skipping would go through all pictures. For a picture
    /// that was already begun, the player sees the error first and may try again.
    /// </remarks>
    private bool CanSkip(LevelModel level) => !_hasSkipped && (!level.Data.IsInProcess || _lastErrorLevelId == level.TwsLevelData.Id);

    private void SkipPicture(Load load, bool isMissing)
    {
        _hasSkipped = true;
        new LevelCompletedCommand(withError: true).Execute(load.Level);
        Tween.Call(ErrorDelay, () =>
        {
            if (load.IsCancelled) return;
            // Hide the window before the callback, which may open it again for the next picture.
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
        /// <summary>Whether the player has left this picture. Each load has its own flag, so that an old one can't disturb the next.</summary>
        public bool IsCancelled { get; set; }
    }
}
