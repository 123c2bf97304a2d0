/*
 * Stores the mode number once, on construction, and then reacts to focus changes until it is
 * disposed. Losing focus notes the time and reports a quit; regaining it reports how many whole
 * seconds lay between.
 */
namespace Twinsight.Game;

/// <summary>Saves which mode is played, and reports to analytics when the player leaves the program during a level and returns.</summary>
public sealed class LevelSessionReporter : IDisposable
{
    private readonly GameModeController _modes;
    private readonly TwinsightAnalytics _analytics;
    private readonly QuorAppController _appController;
    private DateTime _leftAt;

    public LevelSessionReporter(GameModeController modes, TwinsightAnalytics analytics, QuorAppController app, IDataService dataService)
    {
        (_modes, _analytics, _appController) = (modes, analytics, app);
        dataService.SetInt("LastGameMode.FromEvent", (int)modes.Mode);
        if (modes.Actual == null) CrashlyticsHelper.AddLog($"[LoadZipFile] mode:{modes.Mode},");
        app.LumenFocusChanged += OnLumenFocusChanged;
    }

    /// <summary>
    /// The app controller's event holds a reference to this object, so without this call it would
    /// keep reporting after its level.
    /// </summary>
    public void Dispose() => _appController.LumenFocusChanged -= OnLumenFocusChanged;

    private void OnLumenFocusChanged(bool hasFocus)
    {
        // Noted before the check below, so the time is kept even when no level is being played.
        if (!hasFocus) _leftAt = DateHelper.Now;
        if (!_modes.IsPlayingLevel) return;
        if (hasFocus)
            _analytics.SendGameContinueEvent(_modes.Actual, _modes.Stage, _modes.Mode, (int)(DateHelper.Now - _leftAt).TotalSeconds, _modes.LevelFinishedCount);
        else _analytics.SendGameQuitEvent("background", _modes.Actual, _modes.Stage, _modes.LevelFinishedCount, _modes.Mode, _modes.FindedObj,
            _modes.ObjToFind, "");
    }
}
