namespace Twinsight.LiveOps;

/// <summary>
/// What an event can colour on its screens. It names these keys in its CustomColors, or in its settings for one theme of the
/// game; whatever it leaves out is painted in a tone of the house.
/// </summary>
internal static class LiveOpsColors
{
    /// <summary>Both together take the place of the event's two main colours, in one theme only.</summary>
    public const string Top = "liveops_gradient_top", Bottom = "liveops_gradient_bottom";

    public const string Title = "liveops_title_text";

    public static readonly ThemeColor TitleBack = new("liveops_title_bg", Tone.Surface), TitleText = new(Title, Tone.Ink),
        PopupBack = new("liveops_popup_bg", Tone.Surface), PopupTitle = new("liveops_popup_title", Tone.Ink),
        PopupText = new("liveops_popup_text", Tone.Ink2), Button = new("liveops_button_bg", Tone.Coral), ButtonText = new("liveops_button_text", Tone.White);

    /// <summary>Gives a popup the event's colours and fonts.</summary>
    public static PopupBody InEventLook(this PopupBody popup)
    {
        popup.Title?.InFont(LiveOpsFontStyle.DisplayBold);
        popup.Text?.InFont(LiveOpsFontStyle.Regular);
        if (LiveOpsContext.GetInstance<LiveOpsController>()?.GetMainColors() is { } colors)
            popup.Title?.Node.Get<Headline>()?.Colors = Headline.Like(colors.Top);
        return popup.In(PopupBack, PopupTitle, PopupText);
    }

    public static SimpleButton InEventLook(this SimpleButton button)
    {
        button.Node.GetBelow<Text>(inactive: true)?.InFont(LiveOpsFontStyle.Bold);
        return button.In(Button, ink: ButtonText);
    }
}
