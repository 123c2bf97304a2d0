namespace Twinsight.Framework.UI.Windows;

/// <summary>Builds the alert: a popup over the darkened screen.</summary>
public static class QuorPopupLayout
{
    public static QuorPopupView Build(Node window)
    {
        var back = new Node("Back", window).Stretch().Add(new Group());
        var behind = new Node("Behind", back.Node).Stretch().Add(new BlurredScreen());
        new Node("Scrim", back.Node).Stretch().Add(new PlainColor()).In(Tone.Scrim);
        var medallion = new Medallion("no-wifi");
        // Until it is opened it says what most alerts are about.
        var popup = PopupBody.Put(window, medallion, CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        // Card and medallion together stand in the middle.
        popup.Node.Offset = new Vector2(0, -medallion.Size / 4);
        window.Add(new QuorPopupAnimation(back, popup.Node.Add(new Group())));
        return new QuorPopupView(popup, behind)
        {
            Button1 = Buttons.Primary(popup.Buttons, CommonTexts.Ok),
            Button2 = Buttons.Text(popup.Buttons, CommonTexts.WentWrongHelp),
        };
    }
}
