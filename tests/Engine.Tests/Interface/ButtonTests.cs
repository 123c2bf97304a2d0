/*
 * Checks how buttons react to the pointer and the keyboard, and where the keyboard focus goes when
 * windows open, buttons vanish or pages are mirrored. Make creates the buttons and lets each one
 * write its name into _log, so most tests press keys and compare the names with the expected
 * order. Positive y offsets point upwards, which matters wherever the reading order is tested.
 */
namespace Twinsight.Engine.Tests.Interface;

public sealed class ButtonTests : CanvasTest
{
    private readonly List<string> _log = [];

    [Fact]
    public void Click_listeners_run_in_order_once_per_subscription_and_may_change_during_a_click()
    {
        var button = Make("Play", 0, 0);
        void Second() => _log.Add("second");
        button.Clicked += () =>
        {
            _log.Add("first");
            button.Clicked -= Second;
            throw new InvalidOperationException("on purpose");
        };
        button.Clicked += Second;
        button.Clicked += Second;
        Game.Tap("Play");
        // Second runs twice although the first listener has just removed one subscription: a click
        // works through the listeners it started with. The exception does not stop the ones after
        // it.
        Assert.Equal(["first", "second", "second"], _log);
        Game.Tap("Play");
        // One subscription was left when this click began. It still runs and is removed meanwhile,
        // which brings the log to five entries.
        Assert.Equal(["first", "second"], _log[3..]);
        button.ClearListeners();
        Game.Tap("Play");
        Assert.Equal(5, _log.Count);
    }

    [Fact]
    public void A_button_shows_its_state_and_ignores_clicks_in_a_disabled_group()
    {
        var group = Canvas.Add(new Group());
        var button = Make("Play", 0, 0);
        var look = button.Target!; // created with the button
        var at = button.Node.Position;
        Assert.Equal(ControlState.Normal, button.State);
        Game.Hover(at);
        Assert.Equal(ControlState.Hovered, button.State);
        Game.Push(InputKind.Down, at);
        Assert.Equal(ControlState.Pressed, button.State);
        Game.StepSeconds(0.2);
        Assert.Equal(button.Colors.Pressed, look.Shade);
        // The button is 60 high, so 300 is well outside. It must stop looking pressed even while
        // the pointer is still held down.
        Game.Push(InputKind.Move, at + new Vector2(0, 300));
        Game.Step();
        Assert.NotEqual(ControlState.Pressed, button.State);
        Game.Push(InputKind.Up, at + new Vector2(0, 300));
        Assert.Empty(_log);

        // The group sits on the canvas, above the button in the tree, and disables it without
        // changing the button's own setting.
        group.Interactable = false;
        Game.Tap("Play");
        Assert.Equal(ControlState.Disabled, button.State);
        Assert.Empty(_log);
    }

    [Fact]
    public void The_keyboard_reaches_the_same_buttons_as_the_pointer()
    {
        Make("A", -200, 100);
        Make("B", 200, 100);
        Make("C", -200, -100).Interactable = false;
        Make("D", 200, -100);
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Game.Type(Key.Tab);
        Game.Type(Key.Space);
        // C is directly below A but disabled; from B, Down leads to D.
        Game.Type(Key.Down);
        Game.Type(Key.Enter);
        // Tab leaves the last button D and starts again at the front; Shift+Tab comes back to D,
        // which explains the second D in the log.
        Game.Type(Key.Tab);
        Game.Type(Key.Tab, shift: true);
        Game.Type(Key.Enter);
        Assert.Equal(["A", "B", "D", "D"], _log);

        var popup = new Node("Popup", Canvas).Stretch();
        popup.Add(new PlainColor());
        Make("OK", 0, 0, popup);
        _log.Clear();
        // The popup fills the canvas and covers D, which still had the focus, so Enter must do
        // nothing until Tab has moved to a button in front.
        Game.Type(Key.Enter);
        Assert.Empty(_log);
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Assert.Equal(["OK"], _log);
    }

    [Fact]
    public void Enter_and_space_press_the_main_button_while_the_mouse_is_used()
    {
        Make("Close", 0, 200);
        Make("Main", 0, 0).IsMain = true;
        Make("Lower", 0, -200).IsMain = true;
        foreach (var key in (Key[])[Key.Enter, Key.Space])
        {
            Game.Tap("Close");
            Game.Type(key);
        }
        // Two buttons are marked as main; the upper one, which was also made first, wins.
        Assert.Equal(["Close", "Main", "Close", "Main"], _log);

        // With a visible focus ring, Enter presses the button inside the ring instead of the main button.
        Game.Tap("Close");
        // Tab shows the ring on the button that was just clicked instead of moving on, so Enter
        // presses Close once more.
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Assert.Equal(["Close", "Close"], _log[4..]);
    }

    [Fact]
    public void Keyboard_focus_returns_after_a_window_without_buttons()
    {
        Make("Play", 0, 0);
        Game.Type(Key.Tab);
        var focus = Game.App.Input.Focus;
        // Between two windows there may be one that only darkens the screen.
        focus.Enter(new Node("Backdrop", Canvas));
        Assert.Null(focus.Control);
        focus.Enter(Canvas);
        // The focus returns to Play, and its ring is visible again without another Tab.
        Assert.Equal(("Play", true), (focus.Control?.Node.Name, focus.IsVisible));
    }

    [Fact]
    public void Enter_presses_the_main_button_when_the_focused_one_is_hidden()
    {
        Make("Main", 0, 0).IsMain = true;
        var other = Make("Other", 0, 200);
        Game.App.Input.Focus.Set(other);
        other.Node.Active = false;
        Game.Type(Key.Enter);
        Assert.Equal(["Main"], _log);
    }

    [Fact]
    public void Keyboard_focus_does_not_start_at_a_button_outside_the_screen()
    {
        // A header that was scrolled out of view with its page.
        var page = new Node("Page", Canvas).Stretch();
        page.Add(new ScrollArea());
        // This button is both the main one and the first one made, so it would be chosen if its
        // place were not considered.
        Make("Gone", 0, 5000, page).IsMain = true;
        Make("Here", 0, 0);
        Game.Type(Key.Tab);
        Game.App.Input.Focus.Enter(Canvas);
        Game.Type(Key.Enter);
        Assert.Equal(["Here"], _log);
    }

    [Fact]
    public void Keyboard_focus_does_not_return_to_a_button_that_only_the_mouse_can_press()
    {
        var picture = Make("Picture", 0, 200);
        picture.IsPointerOnly = true;
        Make("Next", 0, 0);
        Game.Tap("Picture");
        Game.Type(Key.Tab);
        // The picture is passed as the wanted button but is skipped, as only the pointer may press
        // it. Its single entry in the log comes from the tap.
        Game.App.Input.Focus.Enter(Canvas, picture);
        Game.Type(Key.Enter);
        Assert.Equal(["Picture", "Next"], _log);
    }

    [Fact]
    public void A_small_node_in_front_of_a_large_button_does_not_block_the_keyboard()
    {
        Make("Picture", 0, 0).Node.Size = new(600, 400);
        Game.Type(Key.Tab);
        // The sign covers the centre of the picture but only 100 by 100 of its 600 by 400, so
        // looking at the centre alone would wrongly count the button as covered.
        new Node("Sign", Canvas) { Size = new(100) }.Add(new PlainColor());
        Game.Type(Key.Enter);
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Assert.Equal(["Picture", "Picture"], _log);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)] // a mirrored page is read from the right
    public void Tab_moves_in_reading_order(int direction)
    {
        // Added in mixed order: a bar, two cards side by side with two buttons each, and a button below them.
        var page = new Node("Page", Canvas).Stretch();
        Make("OK", 0, -300, page);
        var right = new Node("Right", page) { Offset = new(200, 0) };
        Make("B2", 0, -80, right);
        Make("B1", 0, 80, right);
        var left = new Node("Left", page) { Offset = new(-200, 0) };
        Make("A2", 0, -60, left);
        // By height alone the order would be A1, B1, A2, B2, at 100, 80, -60 and -80. Tab must
        // finish one card before it enters the next.
        Make("A1", 0, 100, left);
        Make("Gear", 300, 300, page);
        Make("Back", -300, 310, page);
        // A scale of -1 swaps the sides, so Back is then at the right. The expected order is the
        // same because reading starts there.
        page.Scale = new(direction, 1);
        for (int i = 0; i < 7; i++)
        {
            Game.Type(Key.Tab);
            Game.Type(Key.Enter);
        }
        Assert.Equal("Back Gear A1 A2 B1 B2 OK", string.Join(' ', _log));
    }

    private Button Make(string name, float x, float y, Node? parent = null)
    {
        var node = new Node(name, parent ?? Canvas) { Size = new(120, 60), Offset = new(x, y) };
        node.Add(new PlainColor());
        var button = node.Add(new Button());
        button.Clicked += () => _log.Add(name);
        // Tests that use Play add listeners of their own, so its name must not appear in the log.
        // This has to come after the line that subscribes.
        if (name == "Play") button.ClearListeners();
        return button;
    }

    [Fact]
    public void A_neighbour_does_not_cover_the_focus_ring()
    {
        var upper = new Node("Upper", Canvas).At(20, 20, 60, 30);
        upper.Add(new Plate { Color = SKColors.White });
        Game.App.Input.Focus.Set(upper.Add(new Button { Colors = ControlColors.Unchanged }));
        Game.Step();
        using var alone = Game.TakePicture();
        // Its top edge is at y = 50, just where the upper plate ends, so it fills the area in
        // which the ring is drawn.
        var lower = new Node("Lower", Canvas).At(20, 50, 60, 30);
        lower.Add(new Plate { Color = SKColors.White });
        Game.Step();
        using var beside = Game.TakePicture();
        // Searches rows 50 to 59 below the upper plate for the first opaque pixel that is clearly
        // more blue than green. White has equal channels and does not match; if no ring is drawn,
        // First throws.
        int ring = Enumerable.Range(50, 10).First(y => alone.GetPixel(50, y) is { Alpha: 255 } seen && seen.Blue > seen.Green + 40);
        Assert.Equal(alone.GetPixel(50, ring), beside.GetPixel(50, ring));
    }
}
