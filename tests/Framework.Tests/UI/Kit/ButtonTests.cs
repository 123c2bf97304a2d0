/*
 * Checks buttons, toggles and settings rows by sending input to a test stage and reading
 * positions, states and the list of events. The stage itself adds "click" to that list when the
 * click sound plays, and the listeners of the tests add their own words, so one list shows the
 * order of both. Animations move only when a test steps the clock. The last test measures memory
 * and drawing instead of input.
 */
namespace Twinsight.Framework.Tests.UI.Kit;

public sealed class ButtonTests : IDisposable
{
    private readonly ElementStage _stage = new();

    private List<string> Heard => _stage.RecordedEvents;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_click_plays_its_sound_before_the_listeners_run()
    {
        var button = Buttons.Primary(_stage.Screen, Words.Plain("Play")).At(100, 100);
        void Say(string word) => Heard.Add(word);
        button.Subscribe(() => Say("first"));
        button.Subscribe(Say, "second");
        button.Subscribe(Say, "third");
        // Say is subscribed twice with different words. Handler and argument are matched together,
        // so "third" stays.
        button.Unsubscribe(Say, "second");
        _stage.Game.Step();
        _stage.Game.Tap("Button");
        Assert.Equal(["click", "first", "third"], Heard);

        // Removes the listeners but not the sound: the next tap still gives "click" before
        // "fourth".
        button.UnsubscribeAll();
        button.Subscribe(() => Say("fourth"));
        _stage.Game.Tap("Button");
        Assert.Equal(["click", "first", "third", "click", "fourth"], Heard);
    }

    [Fact]
    public void A_pressed_button_moves_down_and_returns_when_released()
    {
        var button = Buttons.Primary(_stage.Screen, Words.Plain("Play")).At(100, 100, 184);
        _stage.Game.Step();
        var body = button.Node.Children[0];
        var plate = body.Get<Plate>()!; // every button has a plate
        var middle = button.Node.ToScreen(button.Node.Rect.Middle);
        Assert.NotEmpty(plate.Shadows);
        _stage.Game.Push(InputKind.Down, middle);
        _stage.Game.StepSeconds(0.1);
        // The body drops by 3 and the lip below it shrinks by the same amount, 4 - 3 = 1.
        Assert.Equal((-3, 1), (body.Offset.Y, plate.Lip.Width));
        Assert.Empty(plate.Shadows);

        // The pressed button has moved down, so the pointer is now above its upper edge. The button must stay pressed.
        _stage.Game.Push(InputKind.Move, button.Node.ToScreen(new Vector2(0, button.Node.Rect.Top - 1)));
        _stage.Game.StepSeconds(0.2);
        Assert.Equal(-3, body.Offset.Y);
        _stage.Game.Push(InputKind.Up, middle);
        _stage.Game.StepSeconds(0.2);
        Assert.Equal((0, 4), (body.Offset.Y, plate.Lip.Width));
    }

    [Fact]
    public void A_toggle_ignores_clicks_while_it_moves()
    {
        var toggle = Toggle.Put(_stage.Screen, isOn: false);
        var knob = toggle.Node.Find("Knob")!; // every toggle has a knob
        toggle.Subscribe(isOn => Heard.Add(isOn ? "on" : "off"));
        _stage.Game.Step();
        Assert.Equal(-12, knob.Offset.X);
        _stage.Game.Tap("Toggle");
        _stage.Game.StepSeconds(0.1);
        _stage.Game.Tap("Toggle");
        // The knob is strictly between its ends at -12 and 12, which proves that the second tap
        // came during the movement.
        Assert.InRange(knob.Offset.X, -11, 11.9f);
        _stage.Game.StepSeconds(0.1);
        Assert.Equal((12, true), (knob.Offset.X, toggle.State));
        // The ignored tap leaves no trace, not even a click sound.
        Assert.Equal(["click", "on"], Heard);

        // Unlike UnsubscribeAll on a button, this silences the click as well: the toggle still
        // switches to off, but the list keeps its 2 entries.
        toggle.Unsubscribe();
        _stage.Game.Tap("Toggle");
        _stage.Game.StepSeconds(0.25);
        Assert.False(toggle.State);
        Assert.Equal(2, Heard.Count);
        toggle.SetStartValue(true);
        // No step runs in between, so SetStartValue has to place the knob without an animation.
        Assert.Equal((12, true), (knob.Offset.X, toggle.State));
    }

    [Theory]
    [InlineData(true)] // the window becomes full screen a few frames after the click
    [InlineData(false)] // the system refuses the full screen
    public void A_toggle_whose_state_is_set_during_its_animation_ends_on_the_right_side(bool isOn)
    {
        var toggle = Toggle.Put(_stage.Screen, isOn: false);
        _stage.Game.Step();
        _stage.Game.Tap("Toggle");
        _stage.Game.Step(2);
        // The tap has sent the knob towards 12. True agrees with that, while false must turn it
        // round so that it ends at -12.
        toggle.State = isOn;
        _stage.Game.StepSeconds(0.3);
        Assert.Equal(isOn ? 12 : -12, toggle.Node.Find("Knob")?.Offset.X);
    }

    [Fact]
    public void A_click_anywhere_in_a_settings_row_switches_it_with_mouse_touch_and_keyboard()
    {
        var group = RowGroup.Put(_stage.Screen).At(100, 100, 400);
        group.Switch("sound", Tone.Coral, Words.Plain("Sound"), isOn: false).Subscribe(isOn => Heard.Add($"sound {isOn}"));
        group.Link("help", Tone.Teal, Words.Plain("Help")).Subscribe(Heard.Add, "help");
        _stage.Game.Step();
        var word = _stage.Game.Find("sound/Label");
        var place = word.ToScreen(word.Rect.Middle);
        _stage.Game.TapAt(place);
        _stage.Game.StepSeconds(0.3);
        // Scrolling the settings also starts on a row, and must not switch it.
        _stage.Game.Drag(place, place + new Vector2(0, 200));
        _stage.Game.StepSeconds(0.3);
        // The first round focuses the sound row and switches it off, the second moves on to the
        // help row and opens it.
        for (int i = 0; i < 2; i++)
        {
            _stage.Game.Type(Key.Tab);
            _stage.Game.Type(Key.Space);
        }
        // The tap gives "sound True" and the first Space "sound False". A drag that switched the
        // row would add an entry between them. Click sounds are left out, as they are not the
        // subject here.
        Assert.Equal(["sound True", "sound False", "help"], Heard.Where(h => h != "click"));
    }

    [Fact]
    public void Elements_without_changes_allocate_no_memory()
    {
        Buttons.Coin(_stage.Screen, Words.Plain("Buy"), 90).At(20, 20);
        Counter.Put(_stage.Screen, "coin", 250).At(20, 100);
        ProgressBar.Put(_stage.Screen, 0.5f).At(20, 200, 300, 12);
        LevelCell.Put(_stage.Screen).At(20, 250, 150, 150).ShowCurrent(62);
        MenuBanner.Put(_stage.Screen, MenuBanner.Daily, Words.Plain("Daily"), Words.Plain("15 May"), "calendar", Words.Plain("Play")).At(300, 20, 300, 150);
        // Gives the elements 120 frames to finish what they do only at the start, so that the
        // measurement covers frames at rest.
        _stage.Game.Step(120);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _stage.Game.Step(60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        // A pending request to draw is no failure by itself. Drawn then takes a picture to satisfy
        // it, and the test fails only if a new request has come up ten frames later.
        Assert.False(_stage.Game.App.NeedsDrawing && Drawn());

        bool Drawn()
        {
            _stage.Game.TakePicture().Dispose();
            _stage.Game.Step(10);
            return _stage.Game.App.NeedsDrawing;
        }
    }
}
