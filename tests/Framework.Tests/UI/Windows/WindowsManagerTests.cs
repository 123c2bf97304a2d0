namespace Twinsight.Framework.Tests.UI.Windows;

public sealed class WindowsManagerTests
{
    [Fact]
    public void The_canvas_follows_the_window_and_a_turn_is_told_once()
    {
        using var stage = new WindowStage();
        var turns = new List<QuorScreenOrientation>();
        stage.Manager.OrientationChanged += turns.Add;
        stage.Play("A; wait");
        Assert.Equal(new Vector2(1024, 768), stage.Manager.Node.Size);

        Resize(960, 1280);
        Assert.Equal(new Vector2(768, 1024), stage.Manager.Node.Size);
        Assert.Equal([QuorScreenOrientation.Portrait], turns);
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
    public void A_window_without_a_blueprint_fails_alone()
    {
        using var stage = new WindowStage();
        using var log = new LogLines();
        stage.Play("A; wait");
        Assert.Throws<InvalidOperationException>(() => stage.Manager.Open<TestWindow<string>>());
        Assert.Throws<InvalidOperationException>(() => stage.Manager.Open<LooseWindow>());
        Assert.Equal(["[QuorUI] No blueprint of type: TestView`1 for orientation: Landscape", "[QuorUI] No blueprint of type: LooseWindow"], log.Errors);
        Assert.Throws<ArgumentException>(() => stage.Manager.Open(typeof(string)));
        stage.Play("B; wait");
        Assert.Equal("B*", stage.Seen());
    }

    [Fact]
    public void Another_view_takes_over_when_the_screen_is_turned()
    {
        using var stage = new WindowStage();
        var settings = new UiSceneSettings()
            .Add(TestView<WindowStage.A>.Layout(0), QuorScreenOrientation.Landscape)
            .Add(TestView<WindowStage.A>.Layout(0), QuorScreenOrientation.Portrait);
        stage.Manager.Initialize([settings, stage.Settings], null);
        stage.Play("A; popup B; wait");
        var before = stage.Get<WindowStage.A>().View;
        stage.Game.App.Screen.Resize(new Vector2(960, 1280), 1);
        stage.Game.Step(2);
        var after = stage.Get<WindowStage.A>().View;
        Assert.NotSame(before, after);
        Assert.Equal("A B*", stage.Seen());

        stage.Play("back; wait");
        stage.Game.Tap("AButton");
        Assert.Equal(1, stage.Get<WindowStage.A>().Clicks);
    }

    [Fact]
    public void Windows_are_mirrored_while_the_language_is_read_from_the_right()
    {
        using var stage = new WindowStage(0);
        var language = new Language();
        stage.Manager.Initialize(stage.Settings, language);
        stage.Play("A");
        var window = stage.Get<WindowStage.A>().View.Node;
        language.Speak("ar");
        Assert.Equal(new Vector2(-1, 1), window.Scale);
        language.Speak("en");
        Assert.Equal(Vector2.One, window.Scale);
    }

    [Fact]
    public void Settings_that_go_take_their_windows_with_them_wherever_they_are_open()
    {
        using var stage = new WindowStage();
        var pack = new UiSceneSettings().Add(TestView<WindowStage.C>.Layout(0));
        stage.Manager.Initialize([pack, new UiSceneSettings().Add(TestView<WindowStage.A>.Layout(0)).Add(TestView<WindowStage.B>.Layout(0))], null);
        stage.Play("A; wait; C; wait; B; wait; C; wait; C; wait");
        stage.Manager.RemoveSceneSettings(pack);
        stage.Play("wait");
        Assert.False(stage.Manager.IsOpened<TestWindow<WindowStage.C>>());
        Assert.DoesNotContain("C", stage.Seen());
        stage.Play("A; wait; back; wait");
        Assert.DoesNotContain("C", stage.Seen());
    }

    [Theory]
    [InlineData(QuorUiMultiTouch.Disabled, false)]
    [InlineData(QuorUiMultiTouch.Ignore, true)]
    public void A_window_decides_about_several_fingers_while_it_takes_input(QuorUiMultiTouch rule, bool many)
    {
        using var stage = new WindowStage(0);
        stage.Manager.Initialize(new UiSceneSettings().Add(TestView<WindowStage.A>.Layout(0, fingers: rule)), null);
        stage.Play("A");
        Assert.Equal(many, stage.Game.App.Input.ManyTouches);
        stage.Play("back");
        Assert.True(stage.Game.App.Input.ManyTouches);

        // A scene may end while its window is open.
        stage.Play("A");
        stage.Manager.Node.DestroyNow();
        Assert.True(stage.Game.App.Input.ManyTouches);
    }

    [Fact]
    public void The_keyboard_goes_into_the_window_that_opens_and_comes_back_when_it_closes()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait");
        Assert.False(focus.IsVisible);
        // Not where a window begins.
        var last = new Node("Last", stage.Get<WindowStage.A>().View.Node) { Size = new(50), Offset = new(0, -200) }.Add(new Button());
        last.Node.Add(new PlainColor());
        stage.Game.Type(Key.Tab);
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);
        stage.Game.Type(Key.Tab);

        // A window that opens one thing only stops listening before that.
        stage.Get<WindowStage.A>().Unsubscribe();
        stage.Play("popup B; wait");
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
        Assert.True(focus.IsVisible);
        stage.Game.Type(Key.Enter);
        Assert.Equal(1, stage.Get<WindowStage.B>().Clicks);

        stage.Play("back; wait");
        Assert.Equal(last, focus.Control);

        // A manager of its own gives the keyboard back as well.
        var above = stage.NewManager("Above", 1);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        Assert.NotEqual(last, focus.Control);
        above.Back();
        stage.Play("wait");
        Assert.Equal(last, focus.Control);

        // Meanwhile a popup may come by itself below.
        stage.Game.Type(Key.Tab, shift: true);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait; popup B; wait");
        above.Back();
        stage.Play("wait");
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
        stage.Play("back; wait");
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);
    }

    [Fact]
    public void The_keyboard_comes_back_from_a_window_that_opened_while_another_one_left()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait");
        stage.Game.Type(Key.Tab);
        stage.Play("popup B; wait; back");
        var above = stage.NewManager("Above", 1);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        above.Back();
        stage.Play("wait");
        Assert.Equal(stage.Get<WindowStage.A>().View.Button, focus.Control);

        // A popup of the manager below, whose own window has nothing to press, gives it back to the one above.
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        var button = focus.Control;
        stage.Play("all; wait");
        stage.Get<WindowStage.A>().View.Button.Interactable = false;
        stage.Play("A; wait; popup B; wait; back; wait");
        Assert.Equal(button, focus.Control);
    }

    [Fact]
    public void The_keyboard_goes_on_in_the_window_that_is_on_top_below_one_that_closes()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        var above = stage.NewManager("Above", 1);
        stage.Play("A; wait");
        stage.Get<WindowStage.A>().View.Button.IsMain = true;
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("wait");
        stage.Game.Type(Key.Tab);
        above.Back();
        stage.Play("wait");
        // The keyboard was nowhere before.
        stage.Game.Type(Key.Enter);
        Assert.Equal(1, stage.Get<WindowStage.A>().Clicks);

        stage.Game.Type(Key.Tab);
        above.Open<TestWindow<WindowStage.C>>();
        stage.Play("popup B; wait");
        stage.Game.Type(Key.Tab);
        Assert.True(focus.Control?.Node.IsWithin(above.Node));
        above.Back();
        stage.Play("wait");
        Assert.Equal(stage.Get<WindowStage.B>().View.Button, focus.Control);
    }

    [Fact]
    public void A_page_over_all_windows_keeps_the_keyboard_while_the_popup_that_has_opened_it_closes()
    {
        using var stage = new WindowStage();
        var focus = stage.Game.App.Input.Focus;
        stage.Play("A; wait; popup B; wait");
        stage.Game.Type(Key.Tab);
        var page = PanelLayer.Open("Page");
        var button = new Node("Close", page.Content) { Size = new(50) }.Add(new Button());
        button.Node.Add(new PlainColor());
        stage.Play("back; wait");
        Assert.Equal(button, focus.Control);
        page.Close();
        stage.Play("frame");
        Assert.Equal((stage.Get<WindowStage.A>().View.Button, true), (focus.Control, focus.IsVisible));
    }

    [Fact]
    public void A_view_that_moves_by_itself_comes_before_the_animations_beside_it()
    {
        using var stage = new WindowStage(0);
        stage.Settings.Add(static window =>
        {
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
            Node.Get<PopupShowAnimation>()?.PlayShow(showLogic, onComplete);
        }

        protected override void OnUnsubscribe() { }
    }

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
            _code = code;
            LocalizationChanged?.Invoke(code);
        }
    }
}
