/*
 * Keys with no explicit values, so each number follows from its position, from 0 for
 * awards_cell_no_wifi to 18 for awards_dc_progress_bar; inserting or moving a key shifts the
 * numbers of those after it.
 */
namespace Twinsight.Awards;

/// <summary>The colour keys of the cabinet. Their colours are in art/themes/keys/Awards.json.</summary>
public enum AwardsThemeColorsKey
{
    awards_cell_no_wifi,
    awards_cell_skeleton,
    awards_cell_skeleton_light,
    awards_dc_background_row_top,
    awards_dc_background_row_down,
    awards_dc_locked_cup,
    awards_dc_progress_background,
    awards_dc_complete_mark,
    awards_events_empty_icon,
    awards_standard_separator_line,
    awards_toast_bg,
    awards_toast_icon_bg,
    awards_toast_icon,
    awards_toast_title,
    awards_toast_description,
    awards_toast_btn_bg,
    awards_toast_btn_icon,
    awards_inner_bg,
    awards_dc_progress_bar,
}
