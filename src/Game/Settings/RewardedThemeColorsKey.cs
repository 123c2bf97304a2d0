namespace Twinsight.Game;

/// <summary>What can have a colour of its own where something is offered for a video. The colours stand in art/themes/keys/Rewarded.json.</summary>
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
