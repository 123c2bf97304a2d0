namespace Twinsight.Game;

/// <summary>Keeps the book of the player's sessions, reports a level that the end of the program cut off, and forgets the player when asked to.</summary>
public sealed class GlobalManager(
    IDataService data, EventsCounter counter, GameEventSystem bus, TwinsightAnalytics analytics, QuorvaneUtils utils, DownloadContentController catalogues, IJsonProvider json)
{
    /// <summary>Whether the game offers vibration; which computers can do it is their own matter.</summary>
    public static bool GetSupportVibration() => true;

    public void Initialize() => throw new NotImplementedException();

    /// <summary>Counts a session that begins, and passes every change on.</summary>
    public void SessionStateChange(QuorSessionState state) => throw new NotImplementedException();

    /// <summary>Reports the level that was being played when the program last ended, if there was one.</summary>
    public void StatisticGameLoseForce(LevelsContent levels) => throw new NotImplementedException();

    /// <summary>Deletes all that was ever saved.</summary>
    public void UtilsOnRemoveUserData(Action? done) => throw new NotImplementedException();
}

/// <summary>Knows how long the player has been playing.</summary>
public sealed class AppSessionsHelper(IDataService data)
{
    /// <summary>Whole days since the first session.</summary>
    public int DaysFromFirstSession => throw new NotImplementedException();
}
