/*
 * Checks WindowsManager in a running app: canvas size and orientation, missing blueprints,
 * mirroring, removed settings, multi-touch and above all keyboard focus. The tests make a
 * WindowStage, drive it with short scripts through Play, then compare what is visible, what has
 * the focus or what was recorded. A "wait" in a script steps the whole game by a second, so it
 * also finishes the animations of a second manager made with NewManager. The private windows and
 * the Language class at the end cover cases that the stage's own windows don't.
 */
namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class WindowsManagerTests
{
    [Fact]
    public void The_canvas_follows_the_window_and_a_new_orientation_is_reported_once()
    {
        using var stage = new WindowStage();
        var turns = new List<QuorScreenOrientation>();
        stage.Manager.OrientationChanged += turns.Add;
        stage.Play("A; wait");
        Assert.Equal(new Vector2(1024, 768), stage.Manager.Node.Size);

        // Both sides shrink by 1.25, so 960 by 1280 becomes a canvas of 768 by 1024.
        Resize(960, 1280);
        Assert.Equal(new Vector2(768, 1024), stage.Manager.Node.Size);
        Assert.Equal([QuorScreenOrientation.Portrait], turns);
        // This size is still portrait, so no second report may come, but the open window must have
        // the manager's size again.
        Resize(960, 1300);
        Assert.Single(turns);
        Assert.Equal(stage.Manager.Node.Size, stage.Get<WindowStage.A>().View.Node.Size);

        void Resize(int width, int height)
        {
            stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
            stage.Game.Step(2);
        }
    }

    [Fact]
    public void Opening_a_window_without_a_blueprint_fails_and_other_windows_still_work()
    {
        using var stage = new WindowStage();
        using var log = new LogLines();
        stage.Play("A; wait");
        // The stage has layouts for A, B, C and OneOff only, so the view of this window has no
        // blueprint.
        Assert.Throws<InvalidOperationException>(() => stage.Manager.Open<TestWindow<string>>());
        Assert.Throws<InvalidOperationException>(() => stage.Manager.Open<LooseWindow>());
        Assert.Equal(["[QuorUI] No blueprint of type: TestView`1 for orientation: Landscape", "[QuorUI] No blueprint of type: LooseWindow"], log.Errors);
        // A type that is no window at all is a wrong argument, not a missing blueprint, so the
        // exception differs.
        Assert.Throws<ArgumentException>(() => stage.Manager.Open(typeof(string)));
        stage.Play("B; wait");
        Assert.Equal("B*", stage.Seen());
    }

    [Fact]
    public void A_window_switches_to_its_other_view_when_the_orientation_changes()
    {
        using var stage = new WindowStage();
        var settings = new UiSceneSettings()
            .Add(TestView<WindowStage.A>.Layout(0), QuorScreenOrientation.Landscape)
            .Add(TestView<WindowStage.A>.Layout(0), QuorScreenOrientation.Portrait);
        // The stage's own settings stay in the list because they hold the layout of B.
        stage.Manager.Initialize([settings, stage.Settings], null);
        stage.Play("A; popup B; wait");
        var before = stage.Get<WindowStage.A>().View;
        stage.Game.App.Screen.Resize(new Vector2(960, 1280), 1);
        stage.Game.Step(2);
        var after = stage.Get<WindowStage.A>().View;
        Assert.NotSame(before, after);
        // The new view has to take over the state of the old one: A is visible but gets no input
        // while the popup B is open.
        Assert.Equal("A B*", stage.Seen());

        stage.Play("back; wait");
        // The tap lands on the new view's button. A count of one shows that this view is connected
        // to the controller, and not twice.
        stage.Game.Tap("AButton");
        Assert.Equal(1, stage.Get<WindowStage.A>().Clicks);
    }

    [Fact]
    public void Windows_are_mirrored_in_right_to_left_languages()
    {
        using var stage = new WindowStage(0);
        var language = new Language();
        stage.Manager.Initialize(stage.Settings, language);
        stage.Play("A");
        var window = stage.Get<WindowStage.A>().View.Node;
        // The window is already open here, so reading the language only while opening would not be
        // enough; the manager must react to the event.
        language.Speak("ar");
        Assert.Equal(new Vector2(-1, 1), window.Scale);
        language.Speak("en");
        Assert.Equal(Vector2.One, window.Scale);
    }

    [Fact]
    public void Removing_scene_settings_closes_their_windows()
    {
        using var stage = new WindowStage();
        var pack = new UiSceneSettings().Add(TestView<WindowStage.C>.Layout(0));
        // A and B are in settings of their own, so that removing the pack takes away C alone.
        stage.Manager.Initialize([pack, new UiSceneSettings().Add(TestView<WindowStage.A>.Layout(0)).Add(TestView<WindowStage.B>.Layout(0))], null);
        // C is opened once before B and twice after it, so it can be on top and also further back
        // in the history.
        stage.Play("A; wait; C; wait; B; wait; C; wait; C; wait");
        stage.Manager.RemoveSceneSettings(pack);
        stage.Play("wait");
        Assert.False(stage.Manager.IsOpened<TestWindow<WindowStage.C>>());
        Assert.DoesNotContain("C", stage.Seen());
        // Going back from A would show C again if the removal had left it in the history.
        stage.Play("A; wait; back; wait");
        Assert.DoesNotContain("C", stage.Seen());
    }

    /// <summary>
    /// The second value is the expected switch while A is open: Disabled turns multi-touch off,
    /// Ignore leaves it on. After A closes it must be on in both cases.
    /// </summary>
    [Theory]
    [InlineData(QuorUiMultiTouch.Disabled, false)]
    [InlineData(QuorUiMultiTouch.Ignore, true)]
    public void A_window_can_disable_multi_touch_while_it_takes_input(QuorUiMultiTouch rule, bool many)
    {
        using var stage = new WindowStage(0);
        stage.Manager.Initialize(new UiSceneSettings().Add(TestView<WindowStage.A>.Layout(0, fingers: rule)), null);
        stage.Play("A");
        Assert.Equal(many, stage.Game.App.Input.IsMultiTouchEnabled);
        stage.Play("back");
        Assert.True(stage.Game.App.Input.IsMultiTouchEnabled);

        // A scene may end while its window is open.
        stage.Play("A");
        // No call closes the window here, so destroying the manager's node must itself turn the
        // app-wide switch on again.
        stage.Manager.Node.DestroyNow();
        Assert.True(stage.Game.App.Input.IsMultiTouchEnabled);
    }

    [Fact]
    public void Keyboard_focus_moves_into_an_opened_window_and_back_when_it_closes()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait");
        // Nobody has pressed a focus key yet, and opening a window alone must not make the focus
        // visible.
        Assert.False(focus.IsVisible);
        // A second button; a window gives the focus to its first one.
        var last = new Node("Last", stage.Get<WindowStage.A>().View.Node) { Size = new(50), Offset = new(0, -200) }.Add(new Button());
        last.Node.Add(new PlainColor());
        stage.Game.Type(Key.Tab);
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);
        // The second Tab moves the focus from A's first button to the added one. That makes the
        // later checks stricter, because a return to the first button would be wrong.
        stage.Game.Type(Key.Tab);

        // Some windows unsubscribe before they open another one.
        stage.Get<WindowStage.A>().Unsubscribe();
        stage.Play("popup B; wait");
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
        Assert.True(focus.IsVisible);
        stage.Game.Type(Key.Enter);
        Assert.Equal(1, stage.Get<WindowStage.B>().Clicks);

        stage.Play("back; wait");
        // The focus returns to the control that had it before, not to the first button of the
        // window.
        Assert.Equal(last, focus.Control);

        // Closing a window of another manager returns the focus too.
        var above = stage.NewManager("Above", 1);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        Assert.NotEqual(last, focus.Control);
        above.Back();
        stage.Play("wait");
        Assert.Equal(last, focus.Control);

        // A popup may open below while the other manager's window is open.
        stage.Game.Type(Key.Tab, shift: true);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait; popup B; wait");
        above.Back();
        stage.Play("wait");
        // A's button had the focus when C opened, but B covers A by now, so B gets the focus
        // first. Closing B then passes it on to A.
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
        stage.Play("back; wait");
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);
    }

    [Fact]
    public void Keyboard_focus_returns_from_a_window_that_opened_while_another_one_closed()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait");
        stage.Game.Type(Key.Tab);
        // The script ends without a wait, so B is still closing when C opens. The focus must later
        // return to A and not to a button of the vanishing B.
        stage.Play("popup B; wait; back");
        var above = stage.NewManager("Above", 1);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        above.Back();
        stage.Play("wait");
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);

        // The lower manager's window has no enabled button, so closing its popup returns the focus to the upper manager.
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        var button = focus.Control;
        stage.Play("all; wait");
        // The view is reached after all windows of this manager were closed and must be the one
        // that A shows again, or its button would be enabled.
        stage.Get<WindowStage.A>().View.Button.Interactable = false;
        stage.Play("A; wait; popup B; wait; back; wait");
        Assert.Equal(button, focus.Control);
    }

    [Fact]
    public void When_a_window_closes_the_focus_moves_to_the_top_window_below_it()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        var above = stage.NewManager("Above", 1);
        stage.Play("A; wait");
        stage.Get<WindowStage.A>().View.Button.IsMain = true;
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        // This Tab puts the focus into C. A had none before, so there is no earlier control to
        // return to.
        stage.Game.Type(Key.Tab);
        above.Back();
        stage.Play("wait");
        // No control had the focus before, so Enter presses the main button.
        stage.Game.Type(Key.Enter);
        Assert.Equal(1, stage.Get<WindowStage.A>().Clicks);

        stage.Game.Type(Key.Tab);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("popup B; wait");
        stage.Game.Type(Key.Tab);
        // B opened last, but the upper manager's window is still in front, so Tab must stay inside
        // it.
        Assert.True(focus.Control?.Node.IsWithin(above.Node));
        above.Back();
        stage.Play("wait");
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
    }

    [Fact]
    public void A_page_over_all_windows_keeps_the_focus_while_the_popup_that_opened_it_closes()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait; popup B; wait");
        // The focus is on B's button before the page opens, so closing B takes away the control
        // that had it.
        stage.Game.Type(Key.Tab);
        var page = PanelLayer.Open("Page");
        var button = new Node("Close", page.Content) { Size = new(50) }.Add(new Button());
        button.Node.Add(new PlainColor());
        stage.Play("back; wait");
        Assert.Equal(button, focus.Control);
        page.Close();
        // The page's button is gone with the page and B has closed, so A's button is next. One
        // frame must be enough for that.
        stage.Play("frame");
        Assert.Equal((stage.Get<WindowStage.A>().View.Button, true), (focus.Control, focus.IsVisible));
    }

    [Fact]
    public void A_view_with_a_show_animation_of_its_own_uses_it_before_the_others()
    {
        using var stage = new WindowStage(0);
        stage.Settings.Add(static window =>
        {
            // The node gets a popup animation besides the view's own one. If the manager took the
            // popup animation directly, "moves" would be missing from the calls.
            PopupAnimations.Put(window, window);
            return new MovingView();
        });
        stage.Manager.Open<MovingWindow>();
        Assert.Equal(["moves", "Moving opened"], WindowStage.Calls);
    }

    private sealed class MovingWindow : AbstractWindowController<MovingView>
    {
        public override string ScreenId => "Moving";

        protected override void OnSubscribe() { }
    }

    private sealed class MovingView : AbstractWindowView, IShowAnimation
    {
        public void PlayShow(Action showLogic, Action onComplete)
        {
            WindowStage.Write("moves");
            // Hands both callbacks on to the popup animation of the same node. Without that
            // component neither would run.
            Node.Get<PopupShowAnimation>()?.PlayShow(showLogic, onComplete);
        }

        protected override void OnUnsubscribe() { }
    }

    /// <summary>
    /// Derives from the base class without a view type, so its error names the window itself and no
    /// orientation.
    /// </summary>
    private sealed class LooseWindow : AbstractWindowViewController
    {
        public override string ScreenId => "Loose";
    }

    private sealed class Language : ILocalizationListener
    {
        private string _code = "en";

        public event Action<string>? LocalizationChanged;

        public string GetLanguageCode() => _code;

        public string GetDefaultLanguageCode() => "en";

        public bool IsArabic() => _code == "ar";

        public void Speak(string code)
        {
            // The code is stored before the event is raised, so a handler that asks for the
            // language gets the new one.
            _code = code;
            LocalizationChanged?.Invoke(code);
        }
    }
}
