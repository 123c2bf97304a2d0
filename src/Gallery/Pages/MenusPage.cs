namespace Twinsight.Gallery;

/// <summary>The main menus with made-up features, and as they are without any.</summary>
internal static class MenusPage
{
    [GalleryPage("menu-classic")]
    public static void BuildClassic(Node page)
    {
        var view = BuildClassic(page, DemoFeatures.All);
        view.SetZendeskUnreadMessageCount(1);
        view.SetAwardsUnreadMessageCount(3);
        view.Tabs?.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
    }

    [GalleryPage("menu-classic-plain")]
    public static void BuildPlain(Node page) => BuildClassic(page, new MenuFeatures()).LevelButton.SetButtonText("main_button_continue", Words.With("content_level", 12));

    private static MainMenuView BuildClassic(Node page, MenuFeatures features)
    {
        var view = PutWindow(page, window => MainMenuView.Build(window, features));
        view.LevelButton.SetButtonText(Words.With("content_level", 12));
        view.LevelButton.SetProgressBarState(false);
        view.Prints.Show(DemoPictures.Landscape(), DemoPictures.Landscape());
        return view;
    }
}
