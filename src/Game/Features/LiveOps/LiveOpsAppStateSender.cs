using System.Text.Json;
using Twinsight.LiveOps;

namespace Twinsight.Game;

/// <summary>Plays the levels of the events, and tells them what else they need to know of the player.</summary>
/// <remarks>One level of an event is a row of the game's levels, which are played one after the other. A begun one counts half.</remarks>
public sealed class LiveOpsAppStateSender(
    FeatureServices game, LiveOpsController events, LiveOpsUiAdapter ui, LiveOpsProgressManager levels, TutorialProgressManager tutorial,
    PaintpairHelper paintpair)
    : ILiveOpsAppStateSender
{
    private const string MusicMuteReason = "liveops";

    // The next level comes before the ladder's later ones, which have negative priorities; others have time.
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

    /// <summary>Whether the player has won the first level. One who left it counts too from the next level or start on: nobody is led there twice.</summary>
    public bool IsTutorialComplete =>
        game.Data.GetBool(TutorialProgressManager.BegunKey) && (LevelsComplete > 0 || !game.Modes.Current.IsLesson);

    public int SessionNumber => game.Utils.AppController.SessionNumber;

    public int LevelsComplete => game.Counter.GetSingle(Counters.MainProgress);

    public DateTime InstallDate => game.Utils.AppController.InstallDate;

    /// <summary>How many levels the player can still win in the current event.</summary>
    public int GetAvailableLevelsCount => Math.Max(0, events.GetCountOfLevelsToPlay());

    /// <summary>Negative when the time is over, and 0 without an event.</summary>
    public double GetHoursToEventFinishDate => events.CurrentEvent is { } ev ? (ev.FinishDate - LiveOpsTimeManager.Now).TotalHours : 0;

    /// <summary>The level with which <see cref="RequestContinueGame"/> goes on; null when there is none.</summary>
    public Level? Next => _request == null ? null : levels.FindLevel(_request.LevelId, _completed);

    private bool IsPlayed => game.Modes.Mode == GameModeType.LiveOps;

    /// <summary>Begins to listen to the game; to be called once.</summary>
    public void Initialize()
    {
        levels.LevelComplete += OnLevelComplete;
        game.Bus.FailedLevelEvent += OnLevelFailed;
        game.Bus.WinGameEvent += (_, _) =>
        {
            if (IsPlayed) return;
            NotLiveOpsLevelComplete?.Invoke();
            // Whoever left the first level has learned the game in this one.
            TutorialComplete?.Invoke();
        };
        game.Bus.StartLevelEvent += _ =>
        {
            if (IsPlayed) Preload();
        };
        game.Utils.AppController.SessionStateChanged += state =>
        {
            if (state == QuorSessionState.started) SessionChanged?.Invoke();
        };
        game.Utils.AppController.LumenFocusChanged += OnFocusChanged;
        tutorial.TutorialCompleted += () => TutorialComplete?.Invoke();
    }

    /// <summary>Fetches the event's next levels before anybody asks for them, one by one.</summary>
    public void Preload()
    {
        if (events.CurrentEvent is not { IsInitialized: true, State: LiveOpsEventState.Started } ev || !TakeLevels(ev.Config.level_pack?.id ?? 0)) return;
        string? played = IsPlayed && game.Modes.IsPlayingLevel ? _request?.LevelId : null;
        var open = (ev.GetAllLevels() ?? []).Where(level => level.State != LiveOpsLevelState.Complete && level.LevelId != played).ToList();
        foreach (var next in open)
        {
            bool isFirst = next == open[0];
            // On a path one level follows the other; on a postcard the player may take any.
            if (!isFirst && (next.State == LiveOpsLevelState.Locked || next.Stage != open[0].Stage)) return;
            if (levels.FindLevel(next.LevelId, next.Progress) is not { } level || game.Downloads.Exists(level)) continue;
            if (!game.Downloads.IsOnItsWay(level))
                game.Downloads.Download(level, GameModeType.LiveOps, "preload", 1, isFirst ? NextPriority : OthersPriority, PreloadTimeOut, null,
                    null, (_, _) =>
                    {
                        // On a full disk it came in vain.
                        if (game.Downloads.Exists(level)) Preload();
                    }, null);
            return;
        }
    }

    public void RequestLevelStart(PlayRequestData data)
    {
        if (!ApplicationUtils.IsInternetConnection)
        {
            Refuse(AlertMessageType.NoInternet);
            return;
        }
        // What is done can't be begun again.
        if (data.LevelProgress >= 1) return;
        if (!TakeLevels(data.LevelPackId) || levels.GetLevels(data.LevelId) == null)
        {
            Refuse(AlertMessageType.SomethingWrong);
            return;
        }
        levels.CalculateActualLevel(data.LevelId, data.LevelProgress);
        if (levels.Actual is not { } level) return;
        levels.Stage = data.LevelPackId;
        Afterimage.Leave();
        ui.OnHideLiveOpsUi();
        (_request, _level) = (data, level);
        // What is saved of the row may be older than what is saved of the level itself.
        _completed = (float)level.v / levels.GetLevelsCount(level);
        LiveOpsLevelStarted?.Invoke(data.LevelId, level.v + 1);
        game.Ads.ShowInterstitial(BegunPart(level) > 0 ? AdsPlacements.game_continue : AdsPlacements.game_start, GameModeType.LiveOps, MusicMuteReason, () =>
        {
            game.Analytics.StartSource = "event";
            game.Modes.PlayRequest(GameModeType.LiveOps, GameStartSource.LiveOps, DifficultySelectorState.None);
        });
    }

    /// <summary>Goes on with the next of the game's levels that belong to the one being played.</summary>
    public void RequestContinueGame()
    {
        if (_request != null) RequestLevelStart(_request with { LevelProgress = _completed });
    }

    /// <summary>Tells the events for a maker that a level was won.</summary>
    public void DebugInvokeLiveOpsLevelComplete(string levelId, float progress, int time1S) =>
        LiveOpsLevelComplete?.Invoke(levelId, progress, time1S, CountBoosters(), -1);

    /// <summary>Tells them how far one is.</summary>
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
            Tween.Call(PlaybackController.LengthOf(clip), static () => PlaybackController.RemoveMusicMuteReason(MusicMuteReason), events).InRealTime();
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

    private static void Refuse(AlertMessageType reason) => Alert.Show(new AlertPopupSettings { AlertMessageType = reason, ScreenId = ScreenId });

    /// <summary>Reads the event's list of the game's levels; false when there is none.</summary>
    private bool TakeLevels(int packId)
    {
        if (levels.IsInited && levels.LevelsPackId == packId) return true;
        try
        {
            string text = events.ResourceManager.LoadQvrString("content_main", packId, LiveOpsResourceType.LevelsPack);
            if (text.Length == 0 || game.Json.FromJson<Levels>(text) is not { levels.Count: > 0 } list) return false;
            levels.Init(list, packId);
            return true;
        }
        catch (JsonException e)
        {
            Log.Error($"The levels of the event's pack {packId} can't be read; none of them is begun.", e);
            return false;
        }
    }

    private void OnLevelComplete(Level level)
    {
        if (_request is not { } request) return;
        _completed = (level.v + 1f) / levels.GetLevelsCount(level);
        LiveOpsLevelProgressChanged?.Invoke(request.LevelId, _completed);
        LiveOpsLevelComplete?.Invoke(request.LevelId, _completed, Count(Counters.TimeInS), CountBoosters(), level.v + 1);
        // Nobody plays it again.
        game.Preload.DeleteLevelContent(level, needDeleteLevelFile: true);
    }

    /// <summary>Also heard when the player leaves the level.</summary>
    private void OnLevelFailed(Level level)
    {
        if (!IsPlayed || _request is not { } request) return;
        LiveOpsLevelFailed?.Invoke(request.LevelId, _completed + BegunPart(level), Count(Counters.TimeInS), level.v + 1);
        LiveOpsLevelStarted?.Invoke(request.LevelId, level.v + 1);
    }

    private void OnFocusChanged(bool focused)
    {
        if (focused || !IsPlayed || !game.Modes.IsPlayingLevel || _request == null || _level == null) return;
        LiveOpsLevelProgressChanged?.Invoke(_request.LevelId, _completed + BegunPart(_level));
    }

    private Dictionary<string, int> CountBoosters() => new() { ["hints"] = Count(Counters.HintsCount), ["add_time"] = Count(Counters.SecondChanceCount) };

    private int Count(Counters what) => game.Counter.Get(what, _level, GameModeType.LiveOps);

    /// <summary>What a level adds to its row that was begun and not won.</summary>
    private float BegunPart(Level level) => game.LevelProgress.Service.LevelProgress(level) > 0 ? 0.5f / levels.GetLevelsCount(level) : 0;
}
