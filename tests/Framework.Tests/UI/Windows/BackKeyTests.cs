namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Escape with several window managers, each with a listener of its own.</summary>
public sealed class BackKeyTests
{
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void One_press_goes_to_the_manager_whose_window_is_in_front(int frontOrder, int backOrder)
    {
        using var stage = new WindowStage();
        var first = stage.NewManager("First", frontOrder);
        var second = stage.NewManager("Second", backOrder);
        var a = first.Open<TestWindow<WindowStage.A>>();
        var b = second.Open<TestWindow<WindowStage.B>>();
        stage.Play("wait");
        stage.Game.Type(Key.Escape);
        Assert.Equal(frontOrder > backOrder ? (1, 0) : (0, 1), (a.Escapes, b.Escapes));

        // Without a window in front the key is for the other one again.
        (frontOrder > backOrder ? first : second).CloseAll();
        stage.Game.Type(Key.Escape);
        Assert.Equal((1, 1), (a.Escapes, b.Escapes));
    }

    [Fact]
    public void A_window_on_its_way_keeps_the_key_from_those_below()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait");
        stage.NewManager("Above", 1).Open<TestWindow<WindowStage.B>>();
        stage.Game.Step(5);
        stage.Game.Type(Key.Escape);
        Assert.Equal(0, stage.Get<WindowStage.A>().Escapes);
    }

    [Fact]
    public void A_page_over_all_windows_has_the_key_for_itself()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait");
        new PlayerPanels().Open(PanelPage.Terms, _ => { });
        stage.Game.Step(2);
        stage.Game.Type(Key.Escape);
        Assert.Equal((false, 0), (PlayerPanels.IsAnyOpen, stage.Get<WindowStage.A>().Escapes));
        stage.Game.Type(Key.Escape);
        Assert.Equal(1, stage.Get<WindowStage.A>().Escapes);
    }

    [Fact]
    public void Without_an_action_of_its_own_a_window_goes_back_and_the_last_one_too()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait; popup B; wait");
        foreach (var seen in (string[])["A*", ""])
        {
            stage.Manager.OnEscape = null;
            stage.Game.Type(Key.Escape);
            stage.Play("wait");
            Assert.Equal(seen, stage.Seen());
        }
    }

    [Fact]
    public void What_a_covered_window_says_last_is_not_for_the_next_one()
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static _ => new QuietWindow());
        stage.Play("A; wait");
        stage.Manager.Open<QuietWindow>(isPopup: true);
        stage.Play("wait");
        stage.Game.Type(Key.Escape);
        Assert.False(stage.Manager.IsOpened<QuietWindow>());
    }

    [Theory]
    [InlineData(true, true, 1)]
    [InlineData(false, true, 0)] // it is not there yet
    [InlineData(true, false, 0)] // its window is not
    public void The_key_presses_the_quiet_button_and_else_does_nothing(bool isInteractable, bool isWindowThere, int presses)
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static node =>
        {
            PopupFrame.Put(node);
            return new QuietWindow();
        });
        stage.Play("A; wait");
        var window = stage.Manager.Open<QuietWindow>(isPopup: true);
        stage.Play(isWindowThere ? "wait" : "frame; frame");
        var view = window.GetView() ?? throw new InvalidOperationException("The window has no view.");
        Buttons.Primary(view, Words.Plain("Buy")).Subscribe(() => Assert.Fail("The player has bought something."));
        var quiet = Buttons.Text(view, Words.Plain("Not now"));
        quiet.Interactable = isInteractable;
        int pressed = 0;
        quiet.Subscribe(() => pressed++);
        stage.Game.Type(Key.Escape);
        Assert.Equal((presses, true), (pressed, stage.Manager.IsOpened<QuietWindow>()));
    }

    /// <summary>Such as while a level begins that the player has chosen there.</summary>
    [Fact]
    public void A_window_that_has_let_go_of_the_input_hears_no_key_until_it_takes_input_again()
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static _ => new QuietWindow());
        stage.Play("A; wait");
        var window = stage.Manager.Open<QuietWindow>(isPopup: true);
        stage.Play("wait");
        window.Unsubscribe();
        stage.Game.Type(Key.Escape);
        Assert.True(stage.Manager.IsOpened<QuietWindow>());
        window.Subscribe();
        stage.Game.Type(Key.Escape);
        Assert.False(stage.Manager.IsOpened<QuietWindow>());
    }

    private sealed class QuietWindow : AbstractWindowViewController
    {
        public override string ScreenId => "Quiet";
    }
}
