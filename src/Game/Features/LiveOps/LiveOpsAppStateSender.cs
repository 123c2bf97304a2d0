using System.Text.Json;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Starts the levels of live events, and provides the events with information about the player.</summary>
/// <remarks>Each level of an event consists of several levels of the game, played one after another. A level in progress counts as half.</remarks>
public sealed class LiveOpsAppStateSender(
    FeatureServices game, LiveOpsController liveOps, LiveOpsUiAdapter ui, LiveOpsProgressManager levels, TutorialProgressManager tutorial,
    PaintpairHelper paintpair)
    : ILiveOpsAppStateSender
{
    private const string MusicMuteReason = "liveops";

    // Later levels of the ladder have negative priorities, so the event's next level is downloaded before them, and its other levels last.
    private const int NextPriority = 0, OthersPriority = int.MinValue, PreloadTimeOut = 60;

    private const string ScreenId = "event_screen";

    private PlayRequestData? _request;
    private Level? _level;
    private float _completed;

    public event LevelStartedDelegate? LiveOpsLevelStarted;

    public event LevelProgressChanged? LiveOpsLevelProgressChanged;

    public event LevelCompleteDelegate? LiveOpsLevelComplete;

    public event LevelLoseDelegate? LiveOpsLevelFailed;

    public event Action? NotLiveOpsLevelComplete;

    public event Action? TutorialComplete;

    public event Action? SessionChanged;

    /// <summary>Whether the player has completed the tutorial, or has left it and then started another level or restarted the program.</summary>
    public bool IsTutorialComplete =>
        game.Data.GetBool(TutorialProgressManager.StartedKey) && (LevelsComplete > 0 || !game.Modes.Current.IsTutorial);

    public int SessionNumber => game.Utils.AppController.SessionNumber;

    public int LevelsComplete => game.EventsCounter.GetSingle(Counters.MainProgress);

    public DateTime InstallDate => game.Utils.AppController.InstallDate;

    /// <summary>The number of levels that the player can still win in the current event.</summary>
    public int GetAvailableLevelsCount => Math.Max(0, liveOps.GetCountOfLevelsToPlay());

    /// <summary>The hours until the current event ends; negative after its end, 0 without an event.</summary>
    public double GetHoursToEventFinishDate => liveOps.CurrentEvent is { } ev ? (ev.FinishDate - LiveOpsTimeManager.Now).TotalHours : 0;

    /// <summary>The level that <see cref="RequestContinueGame"/> would start; null if there is none.</summary>
    public Level? Next => _request == null ? null : levels.FindLevel(_request.LevelId, _completed);

    private bool IsEventMode => game.Modes.Mode == GameModeType.LiveOps;

    /// <summary>Subscribes to the events of the game. Call this once.</summary>
    public void Initialize()
    {
        levels.LevelComplete += OnLevelComplete;
        game.GameEvents.FailedLevelEvent += OnLevelFailed;
        game.GameEvents.WinGameEvent += (_, _) =>
        {
            if (IsEventMode) return;
            NotLiveOpsLevelComplete?.Invoke();
            // A player who left the tutorial level has learned the game in this level instead.
            TutorialComplete?.Invoke();
        };
        game.GameEvents.StartLevelEvent += _ =>
        {
            if (IsEventMode) Preload();
        };
        game.Utils.AppController.SessionStateChanged += state =>
        {
            if (state == QuorSessionState.started) SessionChanged?.Invoke();
        };
        game.Utils.AppController.LumenFocusChanged += OnFocusChanged;
        tutorial.TutorialCompleted += () => TutorialComplete?.Invoke();
    }

    /// <summary>Downloads the next levels of the event in advance, one at a time.</summary>
    public void Preload()
    {
        if (liveOps.CurrentEvent is not { IsInitialized: true, State: LiveOpsEventState.Started } ev || !TryLoadLevels(ev.Config.level_pack?.id ?? 0)) return;
        string? played = IsEventMode && game.Modes.IsPlayingLevel ? _request?.LevelId : null;
        var open = (ev.GetAllLevels() ?? []).Where(level => level.State != LiveOpsLevelState.Complete && level.LevelId != played).ToList();
        foreach (var next in open)
        {
            bool isFirst = next == open[0];
            // On a path the levels are played in order, so only the first is needed. On a postcard the player may choose any level.
            if (!isFirst && (next.State == LiveOpsLevelState.Locked || next.Stage != open[0].Stage)) return;
            if (levels.FindLevel(next.LevelId, next.Progress) is not { } level || game.LevelDownloads.Exists(level)) continue;
            if (!game.LevelDownloads.IsQueuedOrRunning(level))
                game.LevelDownloads.Download(level, GameModeType.LiveOps, "preload", 1, isFirst ? NextPriority : OthersPriority, PreloadTimeOut, null,
                    null, (_, _) =>
                    {
                        // If the disk is full, the level is still missing. Don't try again then.
                        if (game.LevelDownloads.Exists(level)) Preload();
                    }, null);
            return;
        }
    }

    public void RequestLevelStart(PlayRequestData data)
    {
        if (!ApplicationUtils.IsInternetConnection)
        {
            ShowAlert(AlertMessageType.NoInternet);
            return;
        }
        // A completed event level can't be started again.
        if (data.LevelProgress >= 1) return;
        if (!TryLoadLevels(data.LevelPackId) || levels.GetLevels(data.LevelId) == null)
        {
            ShowAlert(AlertMessageType.SomethingWrong);
            return;
        }
        levels.CalculateActualLevel(data.LevelId, data.LevelProgress);
        if (levels.Actual is not { } level) return;
        levels.Stage = data.LevelPackId;
        Afterimage.Show();
        ui.OnHideLiveOpsUi();
        (_request, _level) = (data, level);
        // Count only completed levels. The request may also contain an outdated value for a level in progress.
        _completed = (float)level.v / levels.GetLevelsCount(level);
        LiveOpsLevelStarted?.Invoke(data.LevelId, level.v + 1);
        var placement = GetStartedPart(level) > 0 ? AdsPlacements.game_continue : AdsPlacements.game_start;
        game.Ads.ShowInterstitial(placement, GameModeType.LiveOps, MusicMuteReason, () =>
        {
            game.Analytics.StartSource = "event";
            game.Modes.PlayRequest(GameModeType.LiveOps, GameStartSource.LiveOps, DifficultySelectorState.None);
        });
    }

    /// <summary>Starts the next level of the game that belongs to the current event level.</summary>
    public void RequestContinueGame()
    {
        if (_request != null) RequestLevelStart(_request with { LevelProgress = _completed });
    }

    /// <summary>Reports a won level to the events. For developers.</summary>
    public void DebugInvokeLiveOpsLevelComplete(string levelId, float progress, int time1S) =>
        LiveOpsLevelComplete?.Invoke(levelId, progress, time1S, CountBoosters(), -1);

    /// <summary>Reports the progress in a level to the events. For developers.</summary>
    public void DebugInvokeLiveOpsLevelProgressChanged(string levelId, float progress) => LiveOpsLevelProgressChanged?.Invoke(levelId, progress);

    public void RequestPlaySound(AudioType audioType, string clip, bool isOn)
    {
        if (!isOn)
        {
            PlaybackController.StopAllSounds(clip);
            return;
        }
        if (audioType == AudioType.Gfx)
        {
            PlaybackController.AddMusicMuteReason(MusicMuteReason);
            Tween.Call(PlaybackController.LengthOf(clip), static () => PlaybackController.RemoveMusicMuteReason(MusicMuteReason), liveOps).InRealTime();
        }
        PlaybackController.PlaySound(clip);
    }

    public int GetContentSegment() => 0;

    public bool ValidateLevelPack(out string? error)
    {
        error = null;
        return true;
    }

    public string GetBannerType() => paintpair.IsEnabled ? "paintpairs" : DevicePrefsManager.IsLibraryMode ? "library" : "standard";

    private static void ShowAlert(AlertMessageType reason) => Alert.Show(new AlertPopupSettings { AlertMessageType = reason, ScreenId = ScreenId });

    /// <summary>Loads the list of the event's levels; returns false if there is none.</summary>
    private bool TryLoadLevels(int packId)
    {
        if (levels.IsInited && levels.LevelsPackId == packId) return true;
        try
        {
            string text = liveOps.ResourceManager.LoadQvrString("content_main", packId, LiveOpsResourceType.LevelsPack);
            if (text.Length == 0 || game.Json.FromJson<Levels>(text) is not { levels.Count: > 0 } list) return false;
            levels.Init(list, packId);
            return true;
        }
        catch (JsonException e)
        {
            Log.Error($"The levels of the event's pack {packId} can't be read; no level is started.", e);
            return false;
        }
    }

    private void OnLevelComplete(Level level)
    {
        if (_request is not { } request) return;
        _completed = (level.v + 1f) / levels.GetLevelsCount(level);
        LiveOpsLevelProgressChanged?.Invoke(request.LevelId, _completed);
        LiveOpsLevelComplete?.Invoke(request.LevelId, _completed, Count(Counters.TimeInS), CountBoosters(), level.v + 1);
        // The level can't be played again.
        game.Preloader.DeleteLevelContent(level, needDeleteLevelFile: true);
    }

    /// <summary>Called when the level is lost or the player leaves it.</summary>
    private void OnLevelFailed(Level level)
    {
        if (!IsEventMode || _request is not { } request) return;
        LiveOpsLevelFailed?.Invoke(request.LevelId, _completed + GetStartedPart(level), Count(Counters.TimeInS), level.v + 1);
        LiveOpsLevelStarted?.Invoke(request.LevelId, level.v + 1);
    }

    private void OnFocusChanged(bool focused)
    {
        if (focused || !IsEventMode || !game.Modes.IsPlayingLevel || _request == null || _level == null) return;
        LiveOpsLevelProgressChanged?.Invoke(_request.LevelId, _completed + GetStartedPart(_level));
    }

    private Dictionary<string, int> CountBoosters() => new() { ["hints"] = Count(Counters.HintsCount), ["add_time"] = Count(Counters.SecondChanceCount) };

    private int Count(Counters what) => game.EventsCounter.Get(what, _level, GameModeType.LiveOps);

    /// <summary>Returns how much a level in progress adds to the progress of its event level.</summary>
    private float GetStartedPart(Level level) => game.LevelProgress.Service.LevelProgress(level) > 0 ? 0.5f / levels.GetLevelsCount(level) : 0;
}
