/*
 * Checks which window receives the Escape key and what it does there. WindowStage provides the
 * managers and plays short scripts such as "A; wait", where wait lets the opening or closing
 * finish. Its test windows count the presses they get, while QuietWindow has no action of its own
 * and shows the default behaviour. Window types have to be added to the settings before they are
 * opened.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

/// <summary>Tests the Escape key with several window managers.</summary>
public sealed class BackKeyTests
{
    [Theory]
    [InlineData(1, 2)]
    [InlineData(2, 1)]
    public void Escape_goes_to_the_manager_with_the_frontmost_window(int frontOrder, int backOrder)
    {
        using var stage = new WindowStage();
        // The manager with the higher number is in front. With 1 and 2 that is the second one,
        // despite the parameter names, and the counts are then (0, 1).
        var first = stage.NewManager("First", frontOrder);
        var second = stage.NewManager("Second", backOrder);
        var a = first.Open<TestWindow<WindowStage.A>>();
        var b = second.Open<TestWindow<WindowStage.B>>();
        stage.Play("wait");
        stage.Game.Type(Key.Escape);
        Assert.Equal(frontOrder > backOrder ? (1, 0) : (0, 1), (a.Escapes, b.Escapes));

        // When the front manager has no windows, Escape goes to the other one.
        (frontOrder > backOrder ? first : second).CloseAll();
        stage.Game.Type(Key.Escape);
        Assert.Equal((1, 1), (a.Escapes, b.Escapes));
    }

    [Fact]
    public void An_opening_window_keeps_escape_from_the_windows_below()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait");
        stage.NewManager("Above", 1).Open<TestWindow<WindowStage.B>>();
        // Five frames instead of a wait leave B in the middle of opening, which is the state under
        // test.
        stage.Game.Step(5);
        stage.Game.Type(Key.Escape);
        Assert.Equal(0, stage.Get<WindowStage.A>().Escapes);
    }

    [Fact]
    public void A_page_over_all_windows_gets_escape_alone()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait");
        new PlayerPanels().Open(PanelPage.Terms, _ => { });
        stage.Game.Step(2);
        stage.Game.Type(Key.Escape);
        // The first press closes the page and does not reach A. Only the second one does.
        Assert.Equal((false, 0), (PlayerPanels.IsAnyOpen, stage.Get<WindowStage.A>().Escapes));
        stage.Game.Type(Key.Escape);
        Assert.Equal(1, stage.Get<WindowStage.A>().Escapes);
    }

    [Fact]
    public void Without_an_action_of_its_own_a_window_closes_on_escape_even_the_last_one()
    {
        using var stage = new WindowStage();
        stage.Play("A; wait; popup B; wait");
        foreach (var seen in (string[])["A*", ""])
        {
            // Cleared in each round, for the window that is then in front: first B, then A. After
            // the second press no window is left.
            stage.Manager.OnEscape = null;
            stage.Game.Type(Key.Escape);
            stage.Play("wait");
            Assert.Equal(seen, stage.Seen());
        }
    }

    [Fact]
    public void The_escape_action_of_a_covered_window_does_not_apply_to_the_next_one()
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static _ => new QuietWindow());
        stage.Play("A; wait");
        stage.Manager.Open<QuietWindow>(isPopup: true);
        stage.Play("wait");
        // A has an action for Escape and lies below. If that action still applied, it would run
        // instead of the default, and the popup would stay open.
        stage.Game.Type(Key.Escape);
        Assert.False(stage.Manager.IsOpened<QuietWindow>());
    }

    [Theory]
    [InlineData(true, true, 1)]
    [InlineData(false, true, 0)] // the button is disabled
    [InlineData(true, false, 0)] // the window is still opening
    public void Escape_presses_the_text_button_of_a_popup_and_otherwise_does_nothing(bool isInteractable, bool isWindowThere, int presses)
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static node =>
        {
            PopupFrame.Put(node);
            return new QuietWindow();
        });
        stage.Play("A; wait");
        var window = stage.Manager.Open<QuietWindow>(isPopup: true);
        // Two frames are too short for the popup to finish opening, so the press must be ignored.
        stage.Play(isWindowThere ? "wait" : "frame; frame");
        var view = window.GetView() ?? throw new InvalidOperationException("The window has no view.");
        Buttons.Primary(view, Words.Plain("Buy")).Subscribe(() => Assert.Fail("The back key must not buy anything."));
        var quiet = Buttons.Text(view, Words.Plain("Not now"));
        quiet.Interactable = isInteractable;
        int pressed = 0;
        quiet.Subscribe(() => pressed++);
        stage.Game.Type(Key.Escape);
        // The popup stays open in all three cases: a popup with a text button leaves the closing
        // to that button, and the handler here only counts.
        Assert.Equal((presses, true), (pressed, stage.Manager.IsOpened<QuietWindow>()));
    }

    /// <summary>A window unsubscribes, for example, while the level that was chosen in it starts.</summary>
    [Fact]
    public void An_unsubscribed_window_ignores_escape_until_it_subscribes_again()
    {
        using var stage = new WindowStage();
        stage.Settings.Add(static _ => new QuietWindow());
        stage.Play("A; wait");
        var window = stage.Manager.Open<QuietWindow>(isPopup: true);
        stage.Play("wait");
        window.Unsubscribe();
        stage.Game.Type(Key.Escape);
        // Without its subscription the window does not even close by default. Subscribing again is
        // enough to bring that back, without opening it anew.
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
