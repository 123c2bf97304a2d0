/*
 * Builds the popup that asks for a rating and passes the player's answer to one of two callbacks.
 * Build creates the frame and both buttons, Open stores the callbacks with their placement, and
 * OnSubscribe connects the buttons to Answer. The button handlers read the stored settings when
 * they are pressed, so Open has to run before the first answer but not before the subscription.
 */
namespace Twinsight.Game;

/// <summary>Asks the player to rate the game. Only its two buttons close the popup.</summary>
public sealed class RateUsWindowController(SimpleButton yes, SimpleButton no) : AbstractWindowViewController, IOpen<RateUsWindowSettings>
{
    private RateUsWindowSettings? _settings;

    public override string ScreenId => "rate_us";

    public SimpleButton Yes => yes;

    public SimpleButton No => no;

    public static RateUsWindowController Build(Node window)
    {
        var popup = PopupFrame.Put(window, new Medallion("hedgehog-color", Tone.RoseSoft) { IconSize = 84 }, "rate_us_title", "rate_us_text")
            .In(RateThemeColorsKey.image_background, RateThemeColorsKey.text_title, RateThemeColorsKey.text_description)
            .WithBackdrop(BackdropColors.Of(RateThemeColorsKey.image_blackout));
        // The star hangs on the node named "Top", or on the popup's own node if there is no such
        // node.
        var star = Pictures.Icon(popup.Node.Find("Top") ?? popup.Node, "star-on", 50).AtRight(-16, -8);
        star.Node.Rotation = -14;
        var yes = Buttons.Primary(popup.Buttons, "rate_us_yes", "star")
            .In(RateThemeColorsKey.image_button_yes, RateThemeColorsKey.image_button_yes_shadow, RateThemeColorsKey.text_yes);
        return new RateUsWindowController(yes, Buttons.Text(popup.Buttons, "common_not_now").WithTextColors(RateThemeColorsKey.text_no, Tone.Ink));
    }

    public void Open(RateUsWindowSettings value) => _settings = value;

    protected override void OnSubscribe()
    {
        yes.Subscribe(() => Answer(_settings?.OnYes));
        no.Subscribe(() => Answer(_settings?.OnNo));
        // The empty handler makes Escape do nothing, so it can't stand in for an answer.
        _manager.OnEscape = static () => { };
    }

    private void Answer(Action<RateUsAnalytics.Placement>? answer)
    {
        // Only the first answer counts.
        Unsubscribe();
        // Both callbacks get the placement given to Open; without settings there is none to pass,
        // and neither callback runs.
        if (_settings != null) answer?.Invoke(_settings.Placement);
    }
}

/// <summary>The callbacks for the two answers, and the part of the game in which the player is asked.</summary>
public sealed record RateUsWindowSettings(Action<RateUsAnalytics.Placement> OnYes, Action<RateUsAnalytics.Placement> OnNo, RateUsAnalytics.Placement Placement);
