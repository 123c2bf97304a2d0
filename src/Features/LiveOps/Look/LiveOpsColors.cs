namespace Twinsight.LiveOps;

/// <summary>
/// The colours on an event's screens. An event can change them by these keys in its
/// CustomColors, or in its settings for one theme. Colours that an event doesn't set use the game's own tones.
/// </summary>
internal static class LiveOpsColors
{
    /// <summary>The keys with which an event can replace its two main colours, for all themes or for one. It has to set both.</summary>
    public const string Top = "liveops_gradient_top", Bottom = "liveops_gradient_bottom";

    public const string Title = "liveops_title_text";

    public static readonly ThemeColor TitleBack = new("liveops_title_bg", Tone.Surface), TitleText = new(Title, Tone.Ink),
        PopupBack = new("liveops_popup_bg", Tone.Surface), PopupTitle = new("liveops_popup_title", Tone.Ink),
        PopupText = new("liveops_popup_text", Tone.Ink2), Button = new("liveops_button_bg", Tone.Coral), ButtonText = new("liveops_button_text", Tone.White);

    /// <summary>Applies the event's colours and fonts to a popup.</summary>
    public static PopupBody InEventLook(this PopupBody popup)
    {
        popup.Title?.InFont(LiveOpsFontStyle.DisplayBold);
        popup.Text?.InFont(LiveOpsFontStyle.Regular);
        if (LiveOpsContext.GetInstance<LiveOpsController>()?.GetMainColors() is { } colors)
            popup.Title?.Node.Get<Headline>()?.Colors = Headline.CreateColors(colors.Top);
        return popup.In(PopupBack, PopupTitle, PopupText);
    }

    public static SimpleButton InEventLook(this SimpleButton button)
    {
        button.Node.GetBelow<Text>(inactive: true)?.InFont(LiveOpsFontStyle.Bold);
        return button.In(Button, ink: ButtonText);
    }
}
