namespace Twinsight.Game;

/// <summary>The windows with which a mode can celebrate a win.</summary>
public enum WinWindowKind
{
    /// <summary>Leads to the next level or to the menu.</summary>
    Classic,
    /// <summary>Leads to the next level or to the library.</summary>
    Library,
    /// <summary>Leads back to the picture that is put together.</summary>
    Art,
    /// <summary>Leads back to the menu, after a level that was played again.</summary>
    Replay,
    /// <summary>Leads back to the menu, after a lesson that was asked for.</summary>
    RepeatedLesson,
    Daily,
    LiveOps,
    TodaysGoals,
}
