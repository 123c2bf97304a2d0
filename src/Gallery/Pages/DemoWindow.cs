namespace Twinsight.Gallery;

/// <summary>The lowest window of the page: its buttons open the others in all ways.</summary>
internal sealed class DemoWindow(Dictionary<SimpleButton, Action<IWindowsManager>> actions) : AbstractWindowViewController
{
    private const float Duration = 0.3f;

    public override string ScreenId => "Demo";

    public static DemoWindow Build(Node window)
    {
        window.Add(new Ground());
        var safe = new Node("Safe", window).Stretch();
        var column = new Node("Column", safe) { Size = new Vector2(300, 0) };
        column.Add(new Column { Spacing = 14, ExpandWidth = true });
        column.Add(new Fitter { Height = Fit.Preferred });
        Labels.H1(column, Words.Plain("Windows")).Align = new TextAlign(TextAcross.Centre);
        var actions = new Dictionary<SimpleButton, Action<IWindowsManager>>
        {
            [Buttons.Primary(column, Words.Plain("Alert"))] = OpenAlert,
            [Buttons.Secondary(column, Words.Plain("Loading"))] = m => m.Open<LoadingScreen, Action>(() => { }, isPopup: true),
            [Buttons.Secondary(column, Words.Plain("Slide up"))] = m => m.Open<DemoSheet>(new QuorTransition(QuorTransitionType.Forward, QuorTransitionDirection.DownToUp)),
            [Buttons.Secondary(column, Words.Plain("Swipe in"))] = m => m.Open<DemoSheet>(new WindowSwipeTransitionForward(ESwipeAnimationType.FromRightToLeft, Duration)),
            [Buttons.Secondary(column, Words.Plain("Pages"))] = m => m.Open<DemoPages, PagesSettings>(DemoPages.Settings, isPopup: true),
            [Buttons.Secondary(column, Words.Plain("Two at once"))] = m =>
            {
                m.Open<DemoSheet>();
                OpenAlert(m);
            },
        };
        return new DemoWindow(actions) { SafeArea = safe.Add(new SafeAreaContent()) };
    }

    public static void OpenAlert(IWindowsManager manager) => manager.Open<QuorPopupController, QuorPopupData>(
        new QuorPopupData(CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "demo_alert", new QuorPopupButtonData(CommonTexts.Ok, () => manager.Back())),
        isPopup: true);

    protected override void OnSubscribe()
    {
        foreach (var (button, action) in actions) button.Subscribe(action, _manager);
        // The page is not to be left empty.
        _manager.OnEscape = () => { };
    }

    protected override void OnUnsubscribe()
    {
        foreach (var button in actions.Keys) button.UnsubscribeAll();
    }
}
