namespace Twinsight.Game;

/// <summary>The colour keys of the rating popup. Their colours are defined in art/themes/keys/RateUs.json.</summary>
public enum RateThemeColorsKey
{
    image_blackout, image_background, image_button_yes, image_button_yes_shadow, text_title, text_description, text_yes, text_no,
}
