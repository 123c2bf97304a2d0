/*
 * Opens the rewarded offer over a level, for a hint, a life or more time, and puts its watch
 * button into the state that a page is about. Each page goes through Put, which fills the popup
 * and leaves the button in its good state. Other button states must therefore be set on the popup
 * that Put returns, either at once or in a later step.
 */
namespace Twinsight.Gallery;

/// <summary>
/// The popup of an offer in all its states. In the game, an animal's errand brings the reward; pages with IsScreen = false show the video version.
/// </summary>
internal static class OfferPages
{
    [GalleryPage("offer", IsScreen = false)]
    public static void BuildOffer(Node page, PageSteps steps)
    {
        var popup = Put(page, RewardedType.hint, isNoAd: false);
        steps.Do("Wait for a video", () => popup.WatchButton.SetButtonState(RewardedButtonAdState.loading, 5))
            .Do("Disconnect the network", () => popup.WatchButton.SetButtonState(RewardedButtonAdState.no_wifi));
    }

    [GalleryPage("offer-life")]
    public static void BuildLifeOffer(Node page) => Put(page, RewardedType.live, isNoAd: false);

    [GalleryPage("offer-time")]
    public static void BuildTimeOffer(Node page) => Put(page, RewardedType.time, isNoAd: false);

    [GalleryPage("offer-waiting", IsScreen = false)]
    public static void BuildWaiting(Node page) => Put(page, RewardedType.hint, isNoAd: false).WatchButton.SetButtonState(RewardedButtonAdState.loading, 5);

    [GalleryPage("offer-no-video", IsScreen = false)]
    public static void BuildNoVideo(Node page, PageSteps steps)
    {
        // The popup is told that there is no ad, and the button gets the matching state; the step
        // then changes only the button back.
        var popup = Put(page, RewardedType.hint, isNoAd: true);
        popup.WatchButton.SetButtonState(RewardedButtonAdState.loading_no_ad, 5);
        steps.Do("Try again", () => popup.WatchButton.SetButtonState(RewardedButtonAdState.good));
    }

    private static RewardedPopupVc Put(Node page, RewardedType type, bool isNoAd)
    {
        var popup = GameScreenPages.PutOverLevel(page, RewardedPopupVc.Build);
        // The enum name serves as the key of the settings, so renaming a value of RewardedType
        // breaks the lookup. With no item for the key, ShowOffer is skipped and the popup keeps
        // what Build gave it. Only hint offers are shown as not brought; live and time offers are.
        if (new RewardedManagerSettings().GetItemByKey(type.ToString()) is { } item) popup.ShowOffer(item, isNoAd, isBrought: type != RewardedType.hint);
        popup.WatchButton.SetButtonState(RewardedButtonAdState.good);
        return popup;
    }
}
