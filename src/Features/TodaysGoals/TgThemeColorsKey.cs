namespace Twinsight.TodaysGoals;

/// <summary>The colour keys of today's goals, for the menus and for the tile after a win. Their colours are in art/themes/keys/TodaysGoals.json.</summary>
public enum TgThemeColorsKey
{
    tg_banner_back_main,
    tg_banner_back_win,
    tg_content_back_main,
    tg_goal_back_main,
    tg_goal_back_win,
    tg_goal_shadow_main,
    tg_goal_shadow_win,
    tg_completed_back_main,
    tg_title_main,
    tg_title_win,
    tg_goal_progress_text_main,
    tg_goal_progress_text_win,
    tg_goal_text_main,
    tg_timer_main,
    tg_timer_win,
    tg_completed_subtitle_main,
    tg_completed_circle_main,
    tg_secret_level_title_main,
    tg_secret_level_title_win,
    tg_completed_title_main,
}
