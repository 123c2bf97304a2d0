namespace Twinsight.Game;

/// <summary>The windows that can open after a win.</summary>
public enum WinWindowKind
{
    /// <summary>Leads to the next level or to the menu.</summary>
    Classic,
    /// <summary>Leads to the next level or to the level library.</summary>
    Library,
    /// <summary>Leads back to the art mode's menu.</summary>
    Art,
    /// <summary>Leads back to the menu after a replayed level.</summary>
    Replay,
    /// <summary>Leads back to the menu after a tutorial that was started from the settings.</summary>
    RepeatedTutorial,
    Daily,
    LiveOps,
    TodaysGoals,
}
