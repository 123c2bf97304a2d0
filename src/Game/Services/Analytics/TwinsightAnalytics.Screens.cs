/*
 * Builds and sends the events for hints, screens, settings, the pause menu and tutorials. A public
 * method starts an event directly or through a private builder, adds parameters in the order the
 * reports expect and ends with Send, while level, mode and count parameters come from helpers
 * shared with the level events. Counters, the theme and StartSource are only read here, at the
 * moment of the call, so callers must update them beforehand. Numbering a level can replace the
 * level number that the class remembers.
 */
namespace Twinsight.Game;

// Events about hints, screens, settings and tutorials.
public sealed partial class TwinsightAnalytics
{
    /// <summary>
    /// Read when an event is built, so SendThemeCustomization has to be called after the setting
    /// has changed. The strings are sent as they stand, and hint events use them too, as
    /// "content_type".
    /// </summary>
    private string Theme => settingsManager.DarkMode ? "dark_mode" : "standart_mode";

    /// <summary>Reports that the player has requested a hint, even if there are none left.</summary>
    public void SendHintNeededEvent(Level? level, GameModeType mode, int stage)
    {
        if (level == null) return;
        var e = CreateEvent("g_hint_needed")
            .AddParam("content_id", level.ContentUrl)
            .AddParam("level_num", GetCurrentLevelIndex(level, mode))
            .AddParam("type", "help");
        // Counts, difficulty and balance come before the mode here, whereas SendHint adds the
        // balance with the level and the counts last. Sharing that helper would therefore reorder
        // the parameters.
        AddMode(AddCounts(e, mode).AddParam("difficulty", StringHelper.GetDifficyltyString(level)).AddParam("balance", level.v), mode)
            .AddParam("submode_id", stage)
            .AddParam("category", "")
            .Send();
    }

    /// <summary>
    /// With a null level the event is created but dropped in SendHint, without being sent.
    /// </summary>
    public void SendHintUseEvent(Level? level, GameModeType mode, int stage) => SendHint(CreateEvent("g_hint_use"), level, mode, stage);

    /// <param name="source">How the player got the hint.</param>
    public void SendHintAddEvent(string source, Level? level, GameModeType mode, int stage) =>
        SendHint(CreateEvent("g_hint_add").AddParam("reason", source), level, mode, stage);

    /// <summary>Reports that the main menu has opened.</summary>
    public void StartScreen() => CreateEvent("g_start_screen").Send();

    /// <param name="source">The screen from which the player came.</param>
    public void SendScreenShow(string screen, string source) =>
        CreateEvent("g_screen").AddParam("screen", screen).AddParam("placement", source).AddParam("orientation", "portrait").Send();

    /// <param name="value">The name of the alert.</param>
    /// <param name="screenId">The screen behind the alert.</param>
    public void SendAlertShownEvent(string value, string screenId) => SendScreenShow("alert_" + value, screenId);

    public void SendScreenAction(string screen, string action) => CreateScreenAction(screen, action).Send();

    public void SendScreenAction(string screen, string action, Level? level, int stage, GameModeType mode)
    {
        var e = CreateScreenAction(screen, action);
        // Without a level, the same three names are added in the same order as in AddLevel, with
        // blank values, so the event keeps its layout. The difficulty below is also requested for
        // a null level, so that helper must keep accepting null.
        if (level != null) AddLevel(e, level, mode);
        else e.AddParam("content_id", "").AddParam("level_num", 0).AddParam("balance", "");
        AddMode(e, mode)
            .AddParam("type", "")
            .AddParam("difficulty", StringHelper.GetDifficyltyString(level))
            .AddParam("submode_id", stage)
            .AddParam("category", "")
            .Send();
    }

    public void SendSettingsShown() =>
        CreateEvent("g_settings_display").AddParam("placement", StartSource.Length > 0 ? StartSource : "menu")
            .AddParam("number", eventsCounter.GetSingle(Counters.OpenSettingsCount)).Send();

    /// <summary>
    /// Uses the same counter as SendSettingsShown: if it stands at 3 when the settings open, the
    /// display event and the actions that follow carry number 3 until the counter changes.
    /// </summary>
    public void SendSettingsAction(string action) => SendAction("g_settings_action", "settings", action, Counters.OpenSettingsCount);

    public void SendPauseShown() =>
        CreateEvent("g_pause_display").AddParam("placement", "game").AddParam("number", eventsCounter.GetSingle(Counters.OpenPauseCount)).Send();

    public void SendPauseAction(string action) => SendAction("g_pause_action", "game", action, Counters.OpenPauseCount);

    /// <summary>Reports that the player has switched the theme.</summary>
    public void SendThemeCustomization() => CreateEvent("g_customized").AddParam("placement", "settings").AddParam("type", Theme).Send();

    public void SendGameTutorialDisplay(string screen, GameType gameType) =>
        CreateTutorialEvent("g_tutorial_display", gameType).AddParam("screen", screen).AddParam("number", TutorialNumber(gameType)).Send();

    /// <param name="isContinue">True if the player followed the step of the tutorial, false if the player skipped it.</param>
    public void SendGameTutorialAction(string screen, bool isContinue, GameType gameType) => CreateTutorialEvent("g_tutorial_action", gameType)
        .AddParam("screen", screen)
        .AddParam("action", isContinue ? "continue" : "skip")
        .AddParam("number", TutorialNumber(gameType))
        .Send();

    public void SendGameTutorialFinish(GameType gameType) =>
        CreateTutorialEvent("g_tutorial_finish", gameType).AddParam("number", TutorialNumber(gameType)).Send();

    private static QuorvaneAnalytics CreateScreenAction(string screen, string action) =>
        CreateEvent("g_screen_action").AddParam("screen", screen).AddParam("action", action);

    private void SendAction(string name, string placement, string action, Counters number) =>
        CreateEvent(name).AddParam("placement", placement).AddParam("action", action).AddParam("number", eventsCounter.GetSingle(number)).Send();

    private void SendHint(QuorvaneAnalytics e, Level? level, GameModeType mode, int stage)
    {
        if (level == null) return;
        // The returned event is ignored because AddParam changes the event itself; the next
        // statement continues with the same object.
        AddMode(AddLevel(e, level, mode), mode)
            .AddParam("content_type", Theme)
            .AddParam("difficulty", StringHelper.GetDifficyltyString(level))
            .AddParam("type", "help")
            .AddParam("category", "")
            .AddParam("submode_id", stage);
        AddCounts(e, mode).Send();
    }

    /// <summary>
    /// Adds type and placement first, so the callers' screen, action and number follow them.
    /// </summary>
    private QuorvaneAnalytics CreateTutorialEvent(string name, GameType gameType) =>
        CreateEvent(name).AddParam("type", gameType == GameType.Pictavo ? "pictavo" : "default").AddParam("placement", StartSource);

    /// <summary>
    /// Game types other than Pictavo share one counter, matching the "default" type in the event.
    /// </summary>
    private int TutorialNumber(GameType gameType) =>
        eventsCounter.GetSingle(gameType == GameType.Pictavo ? Counters.TutorialPictavoLevelOpenCount : Counters.TutorialLevelOpenCount);
}
