/*
 * Puts sample popups on one page through PopupBody.Put, whose result has a Buttons node that the
 * button helpers fill. A phone gets just the first popup, with a zero offset; other screens get
 * three, kept apart by offsets to the right, left and middle.
 */
namespace Twinsight.Gallery;

/// <summary>Popup bodies, each as high as its content.</summary>
internal static class PopupsPage
{
    [GalleryPage("popups", IsScreen = false)]
    public static void Build(Node page)
    {
        AddBackground(page);
        // The background is already on the outer page, so only the popups move into the narrower
        // parent that Body returns.
        if (!Measures.IsPhone) page = Body(page);
        var offer = PopupBody.Put(page, new Medallion("life-full", Tone.RoseSoft, Bonus: "+1"), "lives_title");
        offer.Node.Offset = Measures.Of(new Vector2(230, 165), phone: Vector2.Zero);
        Buttons.Coin(offer.Buttons, "lives_continue", DemoCoins.Price);
        Buttons.Text(offer.Buttons, "lives_start_again");
        // A phone's screen only has room for one popup.
        if (Measures.IsPhone) return;
        var alert = PopupBody.Put(page, new Medallion("no-wifi"), CommonTexts.NoInternetTitle, CommonTexts.NoInternetText);
        alert.Node.Offset = new Vector2(-230, 140);
        Buttons.Primary(alert.Buttons, CommonTexts.Ok);
        Buttons.Secondary(alert.Buttons, "settings_help");
        var level = PopupBody.Put(page, title: "level_replay_title");
        level.Node.Offset = new Vector2(0, -205);
        level.PutPrint(DemoPictures.Level());
        Buttons.Primary(level.Buttons, "common_play", "play");
    }
}
