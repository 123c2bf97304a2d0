/*
 * Shows the settings and their windows as they look above the classic menu. Each page builds the
 * menu first and then puts its window on the same page, so the window comes after the menu. Where
 * a window needs values, the page sets them on the view that PutWindow returns.
 */
namespace Twinsight.Gallery;

/// <summary>The settings over the menu, and the windows that open from them.</summary>
internal static class SettingsPages
{
    [GalleryPage("settings")]
    public static void BuildSettings(Node page)
    {
        MenusPage.BuildClassic(page);
        var view = PutWindow(page, SettingsWindowController.Build);
        view.DarkMode.SetStartValue(Tones.IsDark);
        // Rows that make no sense on the current device are hidden by switching off their nodes,
        // so this page looks different on a phone.
        view.Vibration.Node.Active = VibrationController.GetSupportVibration();
        view.FullScreen.Node.Active = !Measures.IsPhone;
        view.SetZendeskButtonActive(isActive: true, unread: 1);
        view.Language.SetText(LanguageWindow.Current);
        view.Way.SetText(WayToPlayWindow.NameOf(WayToPlay.Library));
    }

    [GalleryPage("ways")]
    public static void BuildWays(Node page)
    {
        MenusPage.BuildClassic(page);
        PutWindow(page, WayToPlayWindow.Build).MarkChosen(WayToPlay.Library);
    }

    [GalleryPage("language")]
    public static void BuildLanguage(Node page)
    {
        MenusPage.BuildClassic(page);
        PutWindow(page, LanguageWindow.Build);
    }

    [GalleryPage("about")]
    public static void BuildAbout(Node page)
    {
        MenusPage.BuildClassic(page);
        const string anywhere = "https://twinsight.example";
        var links = new AboutLinks(anywhere, anywhere, anywhere, Licenses: anywhere);
        // The view's builder also needs the links, so a lambda wraps it into the one-argument
        // builder that PutWindow takes.
        PutWindow(page, window => AboutWindowView.Build(window, links)).Version.SetText(Words.Format("about_version", "1.0.0"));
    }

    [GalleryPage("difficulty")]
    public static void BuildDifficulty(Node page)
    {
        MenusPage.BuildClassic(page);
        PutWindow(page, DifficultySelectorController.Build);
    }
}
