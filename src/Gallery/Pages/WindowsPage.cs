/*
 * Opens demo windows over one another to show their transitions. Each page calls Open, which sets
 * up a WindowsManager with DemoWindow at the bottom, and most then open more windows through the
 * manager it returns. Other pages, such as those of the tournament, build on Open too and add
 * their own windows to the manager.
 */
namespace Twinsight.Gallery;

/// <summary>Windows and popups that open over one another, with their transitions and a loading screen.</summary>
internal static class WindowsPage
{
    [GalleryPage("windows", IsMirrored = false, IsScreen = false)]
    public static void Build(Node page) => Open(page);

    [GalleryPage("alert", IsMirrored = false, IsScreen = false)]
    public static void BuildAlert(Node page)
    {
        var manager = Open(page);
        DemoWindow.OpenAlert(manager);
    }

    [GalleryPage("pages", IsMirrored = false, IsScreen = false)]
    public static void BuildPages(Node page)
    {
        var manager = Open(page);
        manager.Open<DemoPages, PagesSettings>(DemoPages.Settings);
    }

    [GalleryPage("album", IsMirrored = false, IsScreen = false)]
    public static void BuildAlbum(Node page, PageSteps steps)
    {
        var manager = Open(page);
        // The steps keep this window and ask it again after the popup has closed, which shows
        // whether the album kept its scroll position.
        var album = manager.Open<AlbumWindow>();
        steps.Do("Go to the end", () => album.Grid.JumpTo(199))
            .Do("Open a picture", () => manager.Open<PicturePopup, Picture>(DemoPictures.Level()))
            .Do("Go back", manager.GoBack)
            .Check("The end is still visible", () => album.Grid.Find(199)?.Picture != null);
    }

    [GalleryPage("album-picture", IsMirrored = false, IsScreen = false)]
    public static void BuildAlbumPicture(Node page)
    {
        var manager = Open(page);
        // The album is opened first, so the picture's popup has it underneath and going back leads
        // there.
        manager.Open<AlbumWindow>();
        manager.Open<PicturePopup, Picture>(DemoPictures.Level());
    }

    [GalleryPage("sheet-window", IsMirrored = false, IsScreen = false)]
    public static void BuildSheet(Node page)
    {
        var manager = Open(page);
        manager.Open<DemoSheet>();
    }

    /// <summary>
    /// The loading screen takes an action as its settings; the empty one means that nothing else
    /// happens here.
    /// </summary>
    [GalleryPage("loading", IsMirrored = false)]
    public static void BuildLoading(Node page) => Open(page).Open<LoadingScreen, Action>(() => { });

    /// <summary>Creates a window manager with <see cref="DemoWindow"/> at the bottom, so that closing windows never leaves an empty page.</summary>
    public static WindowsManager Open(Node page)
    {
        var manager = page.Add(new WindowsManager());
        page.Add(new DefaultBackButtonListener());
        // Each window that is opened through this manager needs its builder in these settings, or
        // in settings added later.
        var settings = new UiSceneSettings()
            .Add(DemoWindow.Build).Add(DemoSheet.Build).Add(DemoPages.Build).Add(AlbumWindow.Build).Add(PicturePopup.Build)
            .Add(PaintpairWelcomePopupController.Build).Add(QuorPopupLayout.Build).Add(LoadingLayout.Build).Add(Awards.AwardsScreenVc.Build);
        // Stays null when there is no localization controller, and the manager then gets no
        // listener. Otherwise the listener is initialized before it is handed over.
        LocalizationListener? language = null;
        if (LocalizationController.Instance is { } controller) (language = new LocalizationListener(controller)).Initialize();
        manager.Initialize(settings, language);
        // Must come after Initialize, which gives the manager the builders, and before the caller
        // opens anything, so that this window stays at the bottom.
        manager.Open<DemoWindow>();
        return manager;
    }
}
