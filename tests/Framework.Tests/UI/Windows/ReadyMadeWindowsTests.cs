/*
 * Opens the alert and the loading screen through the manager, on top of test window A. The
 * constructor registers both layouts before a test can open them. Button, Escape and close
 * callbacks add a word to _done, so its content shows which of them ran, how often and in what
 * order. xUnit creates a new instance for each test, so the stage and the list start fresh.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Tests the alert popup and the loading screen, which feature modules open.</summary>
public sealed class ReadyMadeWindowsTests : IDisposable
{
    private readonly WindowStage _stage = new();
    private readonly List<string> _done = [];

    public ReadyMadeWindowsTests()
    {
        _stage.Settings.Add(QuorPopupLayout.Build).Add(LoadingLayout.Build);
        _stage.Play("A; wait");
    }

    private WindowsManager Manager => _stage.Manager;

    [Fact]
    public void Escape_presses_the_only_button_of_an_alert()
    {
        OpenAlert(null);
        _stage.Game.Type(Key.Escape);
        Assert.Equal(["first"], _done);
        Assert.Equal("demo", Manager.GetTop()?.ScreenId);

        // An alert with two buttons and its own action for Escape.
        Manager.Close<QuorPopupController>();
        // With its own back action, Escape no longer presses a button: it adds "back", and the tap
        // then adds the second "first".
        OpenAlert(new QuorPopupButtonData(CommonTexts.WentWrongHelp, () => _done.Add("second")), () => _done.Add("back"));
        _stage.Game.Type(Key.Escape);
        _stage.Game.Tap("Buttons/Button");
        Assert.Equal(["first", "back", "first"], _done);
        var view = Manager.GetController<QuorPopupController>()?.GetView()?.Get<QuorPopupView>();
        Assert.Equal(true, view?.Button2.Node.Active);
    }

    /// <summary>
    /// Window B takes the input away from the alert and gives it back. A single "first" shows that
    /// the button works again and is not subscribed twice.
    /// </summary>
    [Fact]
    public void An_alert_still_works_after_another_window_has_covered_it()
    {
        OpenAlert(null);
        _stage.Play("B; wait; back; wait");
        _stage.Game.Tap("Buttons/Button");
        Assert.Equal(["first"], _done);
    }

    [Fact]
    public void Closing_the_loading_screen_calls_back_once_before_close_returns()
    {
        Manager.Open<LoadingScreen, Action>(() => _done.Add("closed"), isPopup: true);
        Assert.True(Manager.Close<LoadingScreen>());
        // No frame has passed since Close, so the callback must have run inside that call.
        Assert.Equal(["closed"], _done);
        _stage.Play("wait");
        Assert.Equal("A*", _stage.Seen());

        // The loading screen may be opened again right after it was closed.
        Manager.Open<LoadingScreen, Action>(() => _done.Add("again"), isPopup: true);
        _stage.Play("wait");
        _stage.Game.Type(Key.Escape);
        _stage.Play("wait");
        // The full list also proves that the second closing did not call the first callback again.
        Assert.Equal(["closed", "again"], _done);
        Assert.False(Manager.IsOpened<LoadingScreen>());
    }

    [Fact]
    public void An_alert_that_replaces_the_loading_screen_takes_input()
    {
        using var log = new LogLines();
        Manager.Open<LoadingScreen, Action>(() => { }, isPopup: true);
        // One frame is enough to start the loading screen but not to settle it, so the alert opens
        // in the middle of a change.
        _stage.Game.Step();
        Manager.Close<LoadingScreen>();
        OpenAlert(null);
        _stage.Game.Tap("Buttons/Button");
        Assert.Equal(["first"], _done);
        Manager.Back();
        _stage.Play("wait");
        Assert.Equal("A*", _stage.Seen());
        Assert.Empty(log.Errors);
    }

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Opens an alert with the screen ID "demo" and waits until it takes input. A null "second"
    /// gives one button; a null "back" leaves BackButtonClick unset.
    /// </summary>
    private void OpenAlert(QuorPopupButtonData? second, Action? back = null)
    {
        var first = new QuorPopupButtonData(CommonTexts.Ok, () => _done.Add("first"));
        var data = new QuorPopupData(CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "demo", first, second);
        if (back != null) data = new QuorPopupData(data.TitleKey, data.TextKey, data.ScreenId, first, second) { BackButtonClick = back };
        Manager.Open<QuorPopupController, QuorPopupData>(data, isPopup: true);
        _stage.Play("wait");
    }
}
