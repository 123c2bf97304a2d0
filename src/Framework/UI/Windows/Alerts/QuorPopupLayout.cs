using Twinsight.Engine;
using Twinsight.Framework.UI.Elements;
using Twinsight.Framework.UI.Localization;
using Twinsight.Framework.UI.Look;
using Twinsight.Framework.UI.Themes;

namespace Twinsight.Framework.UI.Windows;

/// <summary>Builds the alert: a popup over the darkened screen.</summary>
public static class QuorPopupLayout
{
    public static QuorPopupView Build(Node window)
    {
        var back = new Node("Back", window).Stretch().Add(new PlainColor()).In(Tone.Scrim);
        // Until it is opened it says what most alerts are about.
        var popup = PopupBody.Put(window, new Medallion("no-wifi"), CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        window.Add(new QuorPopupAnimation(back, popup.Node.Add(new Group())));
        return new QuorPopupView(popup)
        {
            Button1 = Buttons.Primary(popup.Buttons, CommonTexts.Ok),
            Button2 = Buttons.Text(popup.Buttons, CommonTexts.WentWrongContact),
        };
    }
}
