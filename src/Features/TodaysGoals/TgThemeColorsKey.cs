namespace Twinsight.TodaysGoals;

/// <summary>
/// What can have a colour of its own around today's goals: in the menus, and on the tile after a win. The colours stand
/// in art/themes/keys/TodaysGoals.json.
/// </summary>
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
