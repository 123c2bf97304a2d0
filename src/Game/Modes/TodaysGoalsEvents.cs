namespace Twinsight.Game;

/// <summary>What the goals of a day can be about, by the names that their server has for it.</summary>
public enum TodaysGoalsEvents
{
    /// <summary>Levels of the ladder, premium levels, those of a day and of an event.</summary>
    tg_any_lvls,
    /// <summary>Levels of the ladder only.</summary>
    tg_regular_lvls,
    tg_dc_lvls,
    tg_liveops_lvls,
    tg_use_hints,
    tg_lvls_nohints,
}
