/*
 * Opens the rating window over a level, and the two privacy notices over the plain library menu,
 * which is built first so that the notice lies above it.
 */
namespace Twinsight.Gallery;

/// <summary>The popups that ask for a rating or inform about privacy.</summary>
internal static class NoticePages
{
    [GalleryPage("rate-us")]
    public static void BuildRateUs(Node page) => GameScreenPages.PutOverLevel(page, RateUsWindowController.Build);

    [GalleryPage("privacy-popup")]
    public static void BuildPrivacyPopup(Node page)
    {
        LibraryPages.BuildPlain(page);
        PutWindow(page, PrivacyNotificationPopupVc.Build);
    }

    [GalleryPage("privacy-toast")]
    public static void BuildPrivacyToast(Node page)
    {
        LibraryPages.BuildPlain(page);
        PrivacyNotificationToastContent.Put(new Node("Place", page).Stretch())
            .Show(new PrivacyNotificationData("shield", Nothing, Nothing, Nothing, Nothing, Nothing));

        // Fills the five actions of the toast's data, so pressing its buttons changes nothing on
        // this page.
        static void Nothing() { }
    }
}
