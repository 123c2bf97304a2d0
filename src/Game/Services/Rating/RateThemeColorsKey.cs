namespace Twinsight.Game;

/// <summary>What can have a colour of its own where the player is asked for a rating. The colours stand in art/themes/keys/RateUs.json.</summary>
public enum RateThemeColorsKey
{
    image_blackout, image_background, image_button_yes, image_button_yes_shadow, text_title, text_description, text_yes, text_no,
}
