namespace Twinsight.Gallery;

/// <summary>What the game offers, in all its states. Animals bring it to players; pages that no player sees like that show it for a video.</summary>
internal static class OfferPages
{
    [GalleryPage("offer", IsScreen = false)]
    public static void BuildOffer(Node page, PageSteps steps)
    {
        var popup = Put(page, RewardedType.hint, isNoAd: false);
        steps.Do("Wait for a video", () => popup.Watch.SetButtonState(RewardedButtonAdState.loading, 5))
            .Do("Lose the network", () => popup.Watch.SetButtonState(RewardedButtonAdState.no_wifi));
    }

    [GalleryPage("offer-life")]
    public static void BuildLifeOffer(Node page) => Put(page, RewardedType.live, isNoAd: false).PutMenu();

    /// <summary>Where coins buy help, whoever has them may do without the animal.</summary>
    [GalleryPage("offer-life-coins")]
    public static void BuildLifeForCoins(Node page)
    {
        var popup = Put(page, RewardedType.live, isNoAd: false);
        popup.PutMenu();
        var way = CoinsWay.Put(popup.Watch.Node.Parent!); // buttons stand in a column
        way.Node.ToBack();
        popup.Watch.Node.ToBack();
        way.Say(9, owned: 250);
    }

    [GalleryPage("offer-time")]
    public static void BuildTimeOffer(Node page) => Put(page, RewardedType.time, isNoAd: false).PutMenu();

    [GalleryPage("offer-waiting", IsScreen = false)]
    public static void BuildWaiting(Node page) => Put(page, RewardedType.hint, isNoAd: false).Watch.SetButtonState(RewardedButtonAdState.loading, 5);

    [GalleryPage("offer-no-video", IsScreen = false)]
    public static void BuildNoVideo(Node page, PageSteps steps)
    {
        var popup = Put(page, RewardedType.hint, isNoAd: true);
        popup.Watch.SetButtonState(RewardedButtonAdState.loading_no_ad, 5);
        steps.Do("Try again", () => popup.Watch.SetButtonState(RewardedButtonAdState.good));
    }

    private static RewardedPopupVc Put(Node page, RewardedType type, bool isNoAd)
    {
        var popup = GameScreenPages.PutOverLevel(page, RewardedPopupVc.Build);
        if (new RewardedManagerSettings().GetItemByKey(type.ToString()) is { } item) popup.Say(item, isNoAd, isBrought: type != RewardedType.hint);
        popup.Watch.SetButtonState(RewardedButtonAdState.good);
        return popup;
    }
}
