/*
 * Shows the splash and loading screens alone, and the general popups over a splash screen.
 * PutOverScreen builds that screen and then the popup, and returns the popup's view for the caller
 * to fill. The texts set here are looked up by Translate and handed over as finished strings.
 */
namespace Twinsight.Gallery;

/// <summary>The splash screen, the loading screen of a level, and the popups that any screen can open.</summary>
internal static class GamePopupsPage
{
    [GalleryPage("splash")]
    public static void BuildSplash(Node page, PageSteps steps) => steps.Do("Play the animation", PutWindow(page, SplashLoadWindowController.Build).PlayAnimation);

    [GalleryPage("level-loading")]
    public static void BuildLoading(Node page)
    {
        var view = PutWindow(page, LoadLevelController.Build);
        view.Text.Node.Active = false;
        view.Bar.Show(0.4f);
    }

    /// <summary>The alert popup, with a step for each of its messages.</summary>
    [GalleryPage("alerts")]
    public static void BuildAlerts(Node page, PageSteps steps)
    {
        var view = PutOverScreen(page, AlertPopupController.Build);
        var contents = new AlertContentSettings().AlertContentObjects;
        // The first message is visible at once, so the steps start with the second.
        Say(contents[0]);
        foreach (var content in contents.Skip(1)) steps.Do(content.MessageType.ToString(), () => Say(content));

        // Fills the one popup anew for each message. A sample path replaces {0} in the text, and
        // without a key for the additional button an empty caption is passed instead of a
        // translation.
        void Say(AlertContentObject content) => view.SetContent(Translate(content.LocalizationTitleKey),
            Translate(content.LocalizationTextKey).Replace("{0}", "/home/ada/.local/share/Twinsight"),
            Translate(content.LocalizationMainButtonKey),
            content.LocalizationAdditionalButtonKey.Length > 0 ? Translate(content.LocalizationAdditionalButtonKey) : "", content.Icon);
    }

    [GalleryPage("yes-no")]
    public static void BuildQuestion(Node page) => PutOverScreen(page, YesNoPopupController.Build).ShowQuestion(new YesNoSettings
    {
        Title = Translate("level_replay_title"),
        Text = Translate("level_replay_text"),
        YesText = Translate("common_play"),
        NoText = Translate("common_not_now"),
    }, isArabic: false);

    [GalleryPage("daily-reminder")]
    public static void BuildReminder(Node page) => PutOverScreen(page, DailyReminderPopupController.Build);

    [GalleryPage("free-hints")]
    public static void BuildHints(Node page) => PutOverScreen(page, GetHintsPopupController.Build);

    /// <summary>
    /// Returns an empty string when there is no localization controller or it gives null for the
    /// key, so Replace above always has a string to work on.
    /// </summary>
    private static string Translate(string key) => LocalizationController.Instance?.GetValueByKey(key) ?? "";

    /// <summary>
    /// The splash window goes onto the page first, because the popup has to be added after the
    /// screen it covers.
    /// </summary>
    private static T PutOverScreen<T>(Node page, Func<Node, T> build) where T : AbstractWindowView
    {
        PutWindow(page, SplashLoadWindowController.Build);
        return PutWindow(page, build);
    }
}
