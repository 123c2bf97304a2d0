namespace Twinsight.Game;

/// <summary>Sends analytics events for the picture-pieces game, in the same format as for the rest of the game.</summary>
public sealed class PictavoAnalytics(TwinsightAnalytics analytics, EventsCounter eventsCounter)
{
    private const GameModeType Mode = GameModeType.Pictavo;

    /// <summary>The screen from which the player came; shared with the rest of the game.</summary>
    public string StartSource
    {
        get => analytics.StartSource;
        set => analytics.StartSource = value;
    }

    public void SendGameStartEvent(Level level, int pieceTotal, bool isContinue) =>
        SendWithKeys(analytics.GetGameStartEvent(level, Mode, 0, 0, 0, "", isContinue).AddParam("progress_total", pieceTotal));

    public void SendGameContinueEvent(Level? level, int time)
    {
        if (level != null) SendWithKeys(analytics.GetGameContinueEvent(level, 0, Mode, time, 0));
    }

    /// <param name="isDeckSwiped">Whether the player has scrolled through the pieces.</param>
    public void SendGameQuitEvent(string placement, Level? level, int pieceTotal, int matchSuccess, int matchFailed, bool isDeckSwiped)
    {
        if (level == null) return;
        AddKeys(analytics.GetGameQuitEvent(placement, level, 0, 0, Mode, matchSuccess, pieceTotal, "", matchFailed))
            .AddParam("swipe_deck", isDeckSwiped ? 1 : 0).Send();
    }

    /// <summary>Reports a completed picture. The status is "lose", because the reports expect that for these pictures.</summary>
    public void SendGameFinishEvent(Level level, int pieceTotal, int matchSuccess, int matchFailed) =>
        SendWithKeys(analytics.GetGameFinishEvent(level, Mode, 0, 0, false, matchSuccess, pieceTotal, 0, 0, matchFailed));

    public void SendHintNeededEvent(Level level) => analytics.SendHintNeededEvent(level, Mode, 0);

    public void SendHintUseEvent(Level level) => analytics.SendHintUseEvent(level, Mode, 0);

    public void SendHintAddEvent(string source, Level level) => analytics.SendHintAddEvent(source, level, Mode, 0);

    public void SendGameTutorialDisplay(string screen) => analytics.SendGameTutorialDisplay(screen, GameType.Pictavo);

    public void SendGameTutorialAction(string screen, bool isContinue) => analytics.SendGameTutorialAction(screen, isContinue, GameType.Pictavo);

    public void SendGameTutorialFinish() => analytics.SendGameTutorialFinish(GameType.Pictavo);

    public void SendScreenShow(string screen) => analytics.SendScreenShow(screen, StartSource);

    public void SendScreenAction(string screen, string action) => analytics.SendScreenAction(screen, action);

    public void SendScreenAction(string screen, string action, Level? level) => analytics.SendScreenAction(screen, action, level, 0, Mode);

    public void SendPictureCompletedEvent() => analytics.SendPictureCompletedEvent();

    private QuorvaneAnalytics AddKeys(QuorvaneAnalytics e) => e.AddParam("keys_all", eventsCounter.GetSingle(Counters.PaintpairKey));

    private void SendWithKeys(QuorvaneAnalytics e) => AddKeys(e).Send();
}
