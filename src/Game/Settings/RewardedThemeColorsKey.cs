namespace Twinsight.Game;

/// <summary>The colour keys of the popup that offers a reward for a video. Their colours are defined in art/themes/keys/Rewarded.json.</summary>
public enum RewardedThemeColorsKey
{
    rw_main,
    rw_main_disabled,
    rw_callout,
    rw_callout_disabled,
    rw_background_transparent,
    rw_popup_bg,
    rw_title,
    rw_description,
    rw_icon_noad_base,
    rw_icon_noad_content,
    rw_gift_circle_bg,
    rw_gift_counter_outline,
    rw_btn_ok_shadow,
    rw_btn_cancel_highlighted,
}
