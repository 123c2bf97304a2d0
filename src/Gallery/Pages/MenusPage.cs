/*
 * Shows the classic main menu with different sets of features, and the play button by itself in
 * four looks. The menu pages share one private builder, which opens the window, fills in the same
 * level number, tabs and pictures, and returns the view. A page that wants something else changes
 * the returned view afterwards, so its own settings win.
 */
namespace Twinsight.Gallery;

/// <summary>The classic main menu, with made-up features and without any.</summary>
internal static class MenusPage
{
    [GalleryPage("menu-classic")]
    public static void BuildClassic(Node page)
    {
        var view = BuildClassic(page, DemoFeatures.All);
        view.SetZendeskUnreadMessageCount(1);
        view.SetAwardsUnreadMessageCount(3);
    }

    [GalleryPage("menu-classic-plain")]
    public static void BuildPlain(Node page) =>
        BuildClassic(page, new MenuFeatures()).LevelButton.SetButtonText("main_button_continue", Words.Format("content_level", 12));

    /// <summary>The classic menu while there is no event.</summary>
    [GalleryPage("menu-classic-soon")]
    public static void BuildSoon(Node page) => BuildClassic(page, DemoFeatures.All with { Events = new DemoFeatures.NoEvent() });

    /// <summary>The play button in each state of the next level.</summary>
    [GalleryPage("level-button", IsScreen = false)]
    public static void BuildButtons(Node page)
    {
        // The four buttons stand 100 units apart, from 150 above the middle to 150 below it.
        AddBackground(page);
        Put(150).SetButtonText(Words.Format("content_level", 12));
        Put(50).SetButtonText("main_button_continue", Words.Format("content_level", 12));
        // The only button here with a progress bar. Put hides the bar, so it has to be turned on
        // after that call; it is then filled to 40 percent while the button can't be pressed.
        var coming = Put(-50);
        coming.SetButtonText("main_button_download_level");
        coming.Interactable(false);
        coming.SetProgressBarState(true);
        coming.SetProgressBarValue(0.4f);
        Put(-150).SetButtonText("main_button_download");

        LevelButton Put(float up)
        {
            var button = LevelButton.Put(page);
            button.SetProgressBarState(false);
            (button.Node.Width, button.Node.Offset) = (Measures.Of(340, phone: 268), new Vector2(0, up));
            return button;
        }
    }

    /// <summary>
    /// An overload of the public page method, told apart by its second parameter, the features.
    /// </summary>
    private static MainMenuView BuildClassic(Node page, MenuFeatures features)
    {
        var view = PutWindow(page, window => MainMenuView.Build(window, features));
        view.LevelButton.SetButtonText(Words.Format("content_level", 12));
        // Tabs can be null, in which case there are no tab buttons to set.
        view.Tabs?.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
        view.LevelButton.SetProgressBarState(false);
        view.Prints.Show(DemoPictures.Level(), DemoPictures.Level());
        return view;
    }
}
