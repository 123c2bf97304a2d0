/*
 * Lists buttons that each open another window with its own transition, as a popup or with
 * settings. Build creates the buttons and pairs each with an action, and the constructor keeps
 * these pairs. OnSubscribe later connects them, once the manager that the actions need is
 * available.
 */
namespace Twinsight.Gallery;

/// <summary>The bottom window of the page "windows"; its buttons open the other windows in different ways.</summary>
internal sealed class DemoWindow(Dictionary<SimpleButton, Action<IWindowsManager>> actions) : AbstractWindowViewController
{
    private const float Duration = 0.3f;

    public override string ScreenId => "Demo";

    /// <summary>
    /// No manager exists for this window yet while it is being built, so the actions take one as a
    /// parameter instead of capturing it.
    /// </summary>
    public static DemoWindow Build(Node window)
    {
        var screen = ScreenFrame.Put(window, Words.Plain("Windows"), hasBack: false);
        var column = new Node("Buttons", screen.Column) { Size = new Vector2(300, 0) };
        column.Add(new Column { Spacing = 14, ExpandWidth = true });
        // The column starts with height 0 and takes its height from the buttons, so a new button
        // needs no change here.
        column.Add(new Fitter { Height = Fit.Preferred });
        return new DemoWindow(new()
        {
            [Buttons.Primary(column, Words.Plain("Album"))] = m => m.Open<AlbumWindow>(),
            [Buttons.Secondary(column, Words.Plain("Alert"))] = OpenAlert,
            [Buttons.Secondary(column, Words.Plain("Loading"))] = m => m.Open<LoadingScreen, Action>(() => { }, isPopup: true),
            [Buttons.Secondary(column, Words.Plain("Sheet"))] = m => m.Open<DemoSheet>(),
            [Buttons.Secondary(column, Words.Plain("Slide up"))] = m =>
                m.Open<AlbumWindow>(new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp)),
            [Buttons.Secondary(column, Words.Plain("Swipe in"))] = m =>
                m.Open<AlbumWindow>(new WindowSwipeTransitionForward(ESwipeAnimationType.FromRightToLeft, Duration)),
            [Buttons.Secondary(column, Words.Plain("Pages"))] = m => m.Open<DemoPages, PagesSettings>(DemoPages.Settings),
        });
    }

    /// <summary>
    /// The popup doesn't close by itself in this code: its button calls Back on the same manager
    /// that opened it.
    /// </summary>
    public static void OpenAlert(IWindowsManager manager) => manager.Open<QuorPopupController, QuorPopupData>(
        new QuorPopupData(CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "demo_alert",
            new QuorPopupButtonData(CommonTexts.Ok, () => manager.Back())));

    protected override void OnSubscribe()
    {
        // The manager is read when the buttons are connected, so it must be set before this runs.
        foreach (var (button, action) in actions) button.Subscribe(action, _manager);
        // Escape must not close the bottom window, or the page would be empty.
        _manager.OnEscape = () => { };
    }
}
