namespace Twinsight.Gallery;

/// <summary>The bodies of popups, as high as what is on them.</summary>
internal static class PopupsPage
{
    [GalleryPage("popups")]
    public static void Build(Node page)
    {
        page.Add(new Ground());
        var offer = PopupBody.Put(page, new Medallion("life-full", Tone.RoseSoft, Bonus: "+1"), Words.Plain("Out of lives!"));
        offer.Node.Offset = Measures.Of(new Vector2(230, 165), phone: Vector2.Zero);
        Buttons.Coin(offer.Buttons, Words.Plain("Keep playing"), 90);
        Buttons.Text(offer.Buttons, Words.Plain("Give up"));
        // A phone has room for one.
        if (Measures.IsPhone) return;
        var alert = PopupBody.Put(page, new Medallion("no-wifi"), Words.Plain("No internet connection"), Words.Plain("Connect to the internet and try again. Your progress is safe."));
        alert.Node.Offset = new Vector2(-230, 165);
        Buttons.Primary(alert.Buttons, Words.Plain("OK"));
        var level = PopupBody.Put(page, title: Words.Plain("Play this one again?"));
        level.Node.Offset = new Vector2(0, -205);
        level.PutPrint(DemoPictures.Landscape());
        Buttons.Primary(level.Buttons, Words.Plain("Play"), "play");
    }
}
