namespace Twinsight.Game;

/// <summary>The kinds of tasks in Today's Goals. The names are defined by the server.</summary>
public enum TodaysGoalsEvents
{
    /// <summary>Win levels of any kind: from the ladder, premium, daily challenge or event.</summary>
    tg_any_lvls,
    /// <summary>Win levels of the ladder.</summary>
    tg_regular_lvls,
    tg_dc_lvls,
    tg_liveops_lvls,
    tg_use_hints,
    tg_lvls_nohints,
}
