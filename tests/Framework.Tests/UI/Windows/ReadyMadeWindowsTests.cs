namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>The alert and the loading screen, which the feature modules open.</summary>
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
    public void An_alert_with_one_button_does_on_escape_what_the_button_does()
    {
        OpenAlert(null);
        _stage.Game.Type(Key.Escape);
        Assert.Equal(["first"], _done);
        Assert.Equal("demo", Manager.GetTop()?.ScreenId);

        // The same alert with two buttons and a way back of its own.
        Manager.Close<QuorPopupController>();
        OpenAlert(new QuorPopupButtonData(CommonTexts.WentWrongHelp, () => _done.Add("second")), () => _done.Add("back"));
        _stage.Game.Type(Key.Escape);
        _stage.Game.Tap("Buttons/Button");
        Assert.Equal(["first", "back", "first"], _done);
        var view = Manager.GetController<QuorPopupController>()?.GetView()?.Get<QuorPopupView>();
        Assert.Equal(true, view?.Button2.Node.Active);
    }

    [Fact]
    public void An_alert_that_comes_back_from_under_another_window_still_works()
    {
        OpenAlert(null);
        _stage.Play("B; wait; back; wait");
        _stage.Game.Tap("Buttons/Button");
        Assert.Equal(["first"], _done);
    }

    [Fact]
    public void The_loading_screen_tells_of_its_end_once_before_closing_returns()
    {
        Manager.Open<LoadingScreen, Action>(() => _done.Add("closed"), isPopup: true);
        Assert.True(Manager.Close<LoadingScreen>());
        Assert.Equal(["closed"], _done);
        _stage.Play("wait");
        Assert.Equal("A*", _stage.Seen());

        // An answer may come at once, and the next question too.
        Manager.Open<LoadingScreen, Action>(() => _done.Add("again"), isPopup: true);
        _stage.Play("wait");
        _stage.Game.Type(Key.Escape);
        _stage.Play("wait");
        Assert.Equal(["closed", "again"], _done);
        Assert.False(Manager.IsOpened<LoadingScreen>());
    }

    [Fact]
    public void An_alert_in_place_of_the_loading_screen_has_the_input()
    {
        using var log = new LogLines();
        Manager.Open<LoadingScreen, Action>(() => { }, isPopup: true);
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

    private void OpenAlert(QuorPopupButtonData? second, Action? back = null)
    {
        var first = new QuorPopupButtonData(CommonTexts.Ok, () => _done.Add("first"));
        var data = new QuorPopupData(CommonTexts.NoInternetTitle, CommonTexts.NoInternetText, "demo", first, second);
        if (back != null) data = new QuorPopupData(data.TitleKey, data.TextKey, data.ScreenId, first, second) { BackButtonClick = back };
        Manager.Open<QuorPopupController, QuorPopupData>(data, isPopup: true);
        _stage.Play("wait");
    }
}
