using System.Globalization;

namespace Twinsight.Game;

/// <summary>Sends the game's analytics events. The reports depend on the names and the order of the parameters, so don't change them.</summary>
/// <remarks>This file contains the events about levels; the other files of the class contain all other events.</remarks>
public sealed partial class TwinsightAnalytics(
    EventsCounter eventsCounter, SettingsManager settingsManager, LevelsContent levelsContent, IDataService dataService, MerchantInventory inventory)
{
    private static readonly int[] Milestones = [5, 10, 30, 50, 75, 100], SolvedCounts = [1, 2, 3, 5, 10, 20, 30, 50, 75, 100];

    private string _numberedLevel = "";
    private int _levelNumber;

    /// <summary>The screen or feature from which the level was started. Set this before starting a level.</summary>
    public string StartSource { get; set; } = "";

    /// <param name="source">Replaces <see cref="StartSource"/> unless empty.</param>
    public void SendGameStartEvent(Level level, GameModeType mode, int packId, int stage, int finishedCnt, string source, bool isContinue) =>
        GetGameStartEvent(level, mode, packId, stage, finishedCnt, source, isContinue).Send();

    /// <summary>Reports that the player has returned to a level after some time away from the game.</summary>
    public void SendGameContinueEvent(Level? level, int stage, GameModeType mode, int time, int finishedCnt)
    {
        if (level != null) GetGameContinueEvent(level, stage, mode, time, finishedCnt).Send();
    }

    /// <param name="source">Replaces <see cref="StartSource"/> unless empty.</param>
    public void SendGameQuitEvent(
        string reason, Level? level, int stage, int finishedCnt, GameModeType mode, int objToFindComplete, int objToFindTotal, string source)
    {
        if (level != null) GetGameQuitEvent(reason, level, stage, finishedCnt, mode, objToFindComplete, objToFindTotal, source).Send();
    }

    /// <param name="status">Whether the level was won.</param>
    /// <param name="chipsCount">The number of slot machine chips won.</param>
    /// <param name="coins">The number of coins that the player is about to receive.</param>
    public void SendGameFinishEvent(
        Level? level, GameModeType mode, int stage, int finishedCnt, bool status, int objToFindComplete, int objToFindTotal, int chipsCount, int coins)
    {
        if (level == null) return;
        if (status) SendContentFinish(level, mode);
        GetGameFinishEvent(level, mode, stage, finishedCnt, status, objToFindComplete, objToFindTotal, chipsCount, coins).Send();
    }

    /// <summary>Reports milestones in the number of finished pictures. Call this after the last picture has been counted.</summary>
    public void SendPictureCompletedEvent()
    {
        int total = eventsCounter.GetSingle(Counters.LevelCompleteCount) + eventsCounter.GetSingle(Counters.PictavoLevelCompleteCount);
        foreach (int step in Milestones)
            if (total % step == 0) CreateEvent($"every{step}game").Send();
        if (SolvedCounts.Contains(total)) CreateEvent($"solved{total}").Send();
    }

    /// <summary>Reports that the player has finished a stage of the level library.</summary>
    public void SendPackFinish(int packId, int levelsAmount) =>
        CreateEvent("g_pack_finish").AddParam("pack_id", packId).AddParam("levels_amount", levelsAmount).Send();

    internal QuorvaneAnalytics GetGameStartEvent(Level level, GameModeType mode, int packId, int stage, int finishedCnt, string source, bool isContinue)
    {
        var e = CreateEvent(isContinue ? "g_game_continue" : "g_game_start")
            .AddParam("content_id", level.ContentUrl)
            .AddParam("level_num", GetCurrentLevelIndex(level, mode))
            .AddParam("pack_id", packId)
            .AddParam("balance", level.v)
            .AddParam("placement", source.Length > 0 ? source : StartSource);
        return AddModeDetails(AddCounts(e, mode), level, mode, stage, finishedCnt).AddParam("timer", HasTimer(mode));
    }

    internal QuorvaneAnalytics GetGameContinueEvent(Level level, int stage, GameModeType mode, int time, int finishedCnt)
    {
        var e = AddLevel(CreateEvent("g_game_continue").AddParam("placement", StartSource), level, mode).AddParam("time_1s", time);
        return AddMode(AddCounts(e, mode), mode)
            .AddParam("difficulty", StringHelper.GetDifficyltyString(level))
            .AddParam("submode_id", stage)
            .AddParam("category", "")
            .AddParam("finished_cnt", finishedCnt)
            .AddParam("timer", HasTimer(mode));
    }

    /// <param name="mistakes">The number of mistakes; null to use the saved counter.</param>
    internal QuorvaneAnalytics GetGameQuitEvent(
        string reason, Level level, int stage, int finishedCnt, GameModeType mode, int objToFindComplete, int objToFindTotal, string source,
        int? mistakes = null)
    {
        var e = CreateEvent("g_game_quit").AddParam("placement", source.Length > 0 ? source : StartSource).AddParam("reason", reason);
        AddPlayResult(AddLevel(e, level, mode), level, mode, objToFindComplete, objToFindTotal, mistakes);
        return AddModeDetails(AddCounts(e, mode), level, mode, stage, finishedCnt).AddParam("timer", HasTimer(mode));
    }

    internal QuorvaneAnalytics GetGameFinishEvent(
        Level level, GameModeType mode, int stage, int finishedCnt, bool status, int objToFindComplete, int objToFindTotal, int chipsCount, int coins,
        int? mistakes = null)
    {
        var e = AddLevel(CreateEvent("g_game_finish").AddParam("placement", StartSource), level, mode);
        AddPlayResult(e, level, mode, objToFindComplete, objToFindTotal, mistakes);
        AddModeDetails(AddCounts(e, mode), level, mode, stage, finishedCnt)
            .AddParam("status", status ? "win" : "lose")
            .AddParam("coins_get", coins)
            .AddParam("coins_volume", coins + inventory.Count(ProductsHelper.Coins));
        bool hasCombo = ComboHelper.IsEnabled;
        return e.AddParam("score", hasCombo ? Text(eventsCounter.Get(Counters.LevelComboPoints, level)) : "")
            .AddParam("target_score", hasCombo ? Text(ComboHelper.TokenPoints(TokenType.Gold)) : "")
            .AddParam("multiplier", hasCombo ? Text(ComboHelper.LastBestMultiplier) : "")
            .AddParam("timer", HasTimer(mode))
            .AddParam("spins", chipsCount);
    }

    private static QuorvaneAnalytics CreateEvent(string eventName) => QuorvaneAnalytics.Create(eventName);

    private static string Text(int value) => value.ToString(CultureInfo.InvariantCulture);

    private static int HasTimer(GameModeType mode) => GameModeHelper.IsLivesGameMode(mode) ? 0 : 1;

    private static QuorvaneAnalytics AddMode(QuorvaneAnalytics e, GameModeType mode) =>
        e.AddParam("mode", StringHelper.GetModeString(mode)).AddParam("mode_id", (int)mode);

    private static QuorvaneAnalytics AddModeDetails(QuorvaneAnalytics e, Level level, GameModeType mode, int stage, int finishedCnt) => AddMode(e, mode)
        .AddParam("submode_id", stage)
        .AddParam("finished_cnt", finishedCnt)
        .AddParam("type", "")
        .AddParam("difficulty", StringHelper.GetDifficyltyString(level))
        .AddParam("category", "");

    private QuorvaneAnalytics AddLevel(QuorvaneAnalytics e, Level level, GameModeType mode) =>
        e.AddParam("content_id", level.ContentUrl).AddParam("level_num", GetCurrentLevelIndex(level, mode)).AddParam("balance", level.v);

    private void AddPlayResult(QuorvaneAnalytics e, Level level, GameModeType mode, int found, int total, int? mistakes) => e
        .AddParam("hint", eventsCounter.Get(Counters.HintsCount, level, mode))
        .AddParam("booster", eventsCounter.Get(Counters.SecondChanceCount, level, mode))
        .AddParam("mistakes", mistakes ?? eventsCounter.Get(Counters.MissesCount, level, mode))
        .AddParam("time_1s", eventsCounter.Get(Counters.TimeInS, level, mode))
        .AddParam("progress", found)
        .AddParam("progress_total", total)
        .AddParam("progress_percentage", ((float)found / total).ToString("0.00", CultureInfo.InvariantCulture));

    private QuorvaneAnalytics AddCounts(QuorvaneAnalytics e, GameModeType mode)
    {
        var played = GameMode.Of(mode);
        return AddCounts(e, eventsCounter.GetSingle(played.OpenCounter), eventsCounter.GetSingle(played.CompleteCounter));
    }

    private static QuorvaneAnalytics AddCounts(QuorvaneAnalytics e, int open, int complete) =>
        e.AddParam("game_number_open", open).AddParam("game_number_complete", complete);

    /// <summary>Returns the position of the level in its catalogue, from 1 (in the picture-pieces game from 0); 0 for modes without a fixed order.</summary>
    private int GetCurrentLevelIndex(Level level, GameModeType mode)
    {
        var played = GameMode.Of(mode);
        if (played.Game == GameType.Pictavo) return level.Index;
        if (!played.HasTokens) return 0;
        if (level.Id == _numberedLevel) return _levelNumber;
        _numberedLevel = level.Id;
        Levels? list;
        if (!DevicePrefsManager.IsAbDifficultSelector) list = played.IsPremium ? levelsContent.PremiumLevels : levelsContent.TwsLevels;
        else if (level.d == "e") list = levelsContent.EasyLevels;
        else if (level.d == "m") list = levelsContent.MediumLevels;
        else if (level.d == "h") list = levelsContent.HardLevels;
        // A level without a difficulty keeps the number of the previous level.
        else return _levelNumber;
        return _levelNumber = (list?.levels?.IndexOf(level) ?? -1) + 1;
    }

    /// <summary>Reports that the player has won the last level of the ladder, or the last premium level.</summary>
    private void SendContentFinish(Level level, GameModeType mode)
    {
        var played = GameMode.Of(mode);
        bool isPremium = played.IsPremium;
        bool isLast = isPremium
            ? levelsContent.PremiumLevels?.levels is { } premium && eventsCounter.GetSingle(Counters.PremiumLevelCompleteCount) == premium.Count
            : played is { IsLadder: true, IsRepeat: false } && !DevicePrefsManager.IsAbDifficultSelector && levelsContent.TwsLevels?.levels is { } all
                && GetCurrentLevelIndex(level, mode) == all.Count;
        if (!isLast) return;
        int open = eventsCounter.GetSingle(Counters.DefaultLevelOpenCount) + eventsCounter.GetSingle(Counters.PremiumLevelOpenCount);
        int complete = eventsCounter.GetSingle(Counters.DefaultLevelCompleteCount) + eventsCounter.GetSingle(Counters.PremiumLevelCompleteCount);
        AddMode(AddCounts(CreateEvent("g_content_finish"), open, complete).AddParam("content_type", "").AddParam("difficulty", isPremium ? "" : "all"),
            GameModeType.Default)
            .AddParam("submode_id", isPremium ? "premium" : "")
            .Send();
    }
}
