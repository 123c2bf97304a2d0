/*
 * Feeds pointer events into a headless game and checks which node receives them, in which order
 * its listeners are called, and which touches remain. Tile builds the nodes that can be hit, with
 * offsets counted from the middle of the parent. The two recorder components write into the shared
 * list _heard, whose order is what several tests compare. The tests about replaced buttons count
 * clicks instead, because there the time between clicks decides the result.
 */
namespace Twinsight.Engine.Tests.Input;

public sealed class PointerTests : CanvasTest
{
    private readonly List<string> _heard = [];

    [Fact]
    public void A_click_is_reported_before_the_end_of_its_drag()
    {
        Tile("Panel", new(0, 0), new(400, 400)).Add(new CallRecorder(_heard));
        Game.Tap("Panel");
        Assert.Equal(["press", "possible", "release", "click"], _heard);

        _heard.Clear();
        Game.Drag("Panel", new(60, 0), frames: 2);
        // The two frames give two drag calls. The panel is large enough that the release still
        // falls on it, so a click is reported too; listeners can tell it apart by IsDragging.
        Assert.Equal(["press", "possible", "begin", "drag", "drag", "release", "click while dragging", "end"], _heard);
    }

    [Fact]
    public void A_release_is_sent_to_the_pressed_node_and_is_no_click_on_another_one()
    {
        var left = Tile("Left", new(-200, 0), new(100, 100));
        var right = Tile("Right", new(200, 0), new(100, 100));
        left.Add(new Presses(_heard, "left"));
        right.Add(new Presses(_heard, "right"));
        Game.Push(InputKind.Down, left.Position);
        Game.Push(InputKind.Move, right.Position);
        Game.Push(InputKind.Up, right.Position);
        // Left hears the release although the pointer is over Right by then. It gets no click, and
        // Right hears nothing at all.
        Assert.Equal(["left down", "left up"], _heard);
    }

    [Theory]
    [InlineData("nothing", "Front")]
    [InlineData("front passes input on", "Back")]
    [InlineData("group passes input on", "Back")]
    [InlineData("gate closed", "Back")]
    [InlineData("front inactive", "Back")]
    [InlineData("back has a higher order", "Back")]
    [InlineData("masked away", "Back")]
    [InlineData("mirrored", "Front")]
    [InlineData("input off", null)]
    public void Input_goes_to_the_frontmost_node_that_accepts_it(string change, string? expected)
    {
        var back = Tile("Back", new(0, 0), new(200, 200));
        var holder = new Node("Holder", Canvas) { Size = new(10, 10), Offset = new(100, 0) };
        // The holder is 100 to the right of the middle and this node 90 to the left of the holder,
        // so its centre is at 10, which is x = 522 on the screen. It covers 492 to 552, and Back
        // lies behind it.
        var front = Tile("Front", new(-90, 0), new(60, 60), holder);
        switch (change)
        {
            case "front passes input on": front.Get<PlainColor>()!.CatchesInput = false; break;
            case "group passes input on": holder.Add(new Group { CatchesInput = false }); break;
            case "gate closed": holder.Add(new InputGate { Enabled = false }); break;
            case "front inactive": front.Active = false; break;
            case "back has a higher order": back.Order = 5; break;
            // The mask has the size of its holder, 10 by 10 around x = 612, so the tested point at
            // 522 is outside it.
            case "masked away": holder.Add(new Mask()); break;
            // Mirroring turns -90 into 90, and -80 + 90 is again 10: the node stays under the
            // tested point, but with a negative scale.
            case "mirrored": (holder.Scale, holder.Offset) = (new(-1, 1), new(-80, 0)); break;
            case "input off": Game.App.Input.Enabled = false; break;
        }
        Assert.Equal(expected, Game.App.Input.NodeAt(new(522, 384))?.Name);
    }

    [Fact]
    public void Touches_can_be_read_directly_from_the_input()
    {
        var input = Game.App.Input;
        Game.Push(InputKind.Down, new(10, 10));
        Assert.True(input is { HasTouchStarted: true, HasTouchEnded: false, Touches.Count: 1 });
        Game.Push(InputKind.Down, new(50, 20), finger: 1);
        Assert.Equal([new(10, 10), new(50, 20)], input.Touches.Select(t => t.Position));
        Game.Push(InputKind.Up, new(10, 10));
        Game.Push(InputKind.Up, new(50, 20), finger: 1);
        // The list is already empty when the end is reported, so only the flag tells that a touch
        // has ended.
        Assert.True(input is { HasTouchStarted: false, HasTouchEnded: true, Touches.Count: 0 });

        input.IsMultiTouchEnabled = false;
        Game.Push(InputKind.Down, new(50, 20), finger: 1);
        Game.Push(InputKind.Down, new(10, 10), finger: 0);
        // Finger 1 came first and keeps the only place; finger 0 is ignored. Number is thus the
        // finger of the event, not an index in the list.
        Assert.Equal(1, Assert.Single(input.Touches).Number);
    }

    /// <summary>The first click replaces the button by another one, and the player goes on clicking there.</summary>
    [Theory]
    [InlineData(0.12, 0, 0, 0)]
    [InlineData(0.33, 3, 0, 0)]
    // On a busy computer, several clicks arrive in one frame.
    [InlineData(0.2, 0, 0.7, 0)]
    // The clicks are so slow that each one is deliberate.
    [InlineData(0.5, 0, 0, 8)]
    // The clicks are at different places on the new button.
    [InlineData(0.2, 30, 0, 8)]
    public void Repeated_clicks_at_one_place_do_not_press_a_new_button_there(double pause, int aside, double busy, int expected)
    {
        int pressed = 0;
        var old = Tile("Old", new(0, 0), new(400, 400));
        old.Add(new Button()).Clicked += () =>
        {
            // The new button takes the same place and size, so the clicks that follow land on it.
            old.Active = false;
            Tile("New", new(0, 0), new(400, 400)).Add(new Button()).Clicked += () => pressed++;
        };
        Game.Tap("Old");
        if (busy > 0) Game.FrameSeconds = busy;
        for (int i = 1; i <= 8; i++)
        {
            // With aside = 30 the offsets are 30, 60, 90, 120, 0, 30, 60 and 90, so no two clicks
            // in a row share a place. With 3 they creep from 3 to 24. All stay on the button,
            // which reaches 200 to each side.
            var place = old.Position + new Vector2(i * aside % 150, 0);
            if (busy == 0) Game.StepSeconds(pause);
            Game.App.Input.Push(new InputEvent(InputKind.Down, Position: place));
            Game.App.Input.Push(new InputEvent(InputKind.Up, Position: place));
            // In the busy case only clicks 3 and 6 are followed by a frame, which then handles
            // three clicks at once, and the pause is not used. Clicks 7 and 8 wait for the first
            // frame after the loop and must be ignored as well.
            if (busy == 0 || i % 3 == 0) Game.Step();
        }
        Assert.Equal(expected, pressed);
        Game.FrameSeconds = Headless.Frame;
        Game.StepSeconds(0.5);
        // After half a second of rest the new button must accept a click, so the protection has to
        // end by itself.
        Game.Tap("New");
        Assert.Equal(expected + 1, pressed);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_button_ignores_repeated_clicks_for_ever_only_if_it_is_costly(bool isCostly)
    {
        int pressed = 0;
        Tile("Old", new(0, 0), new(400, 400)).Add(new Button()).Clicked += () =>
            Tile("New", new(0, 0), new(400, 400)).Add(new Button { IsCostly = isCostly }).Clicked += () => pressed++;
        Game.Tap("Old");
        for (int i = 0; i < 20; i++)
        {
            Game.Tap("New");
            Game.StepSeconds(0.2);
        }
        // Twenty taps at 0.2 seconds cover about four seconds. An ordinary button must have
        // accepted at least one by then, the costly one none; the exact number is left open.
        Assert.Equal(isCostly, pressed == 0);
    }

    [Fact]
    public void Disabling_input_during_a_click_ends_the_touch_only_once()
    {
        var panel = Tile("Panel", new(0, 0), new(400, 400));
        panel.Add(new CallRecorder(_heard));
        panel.Add(new Button()).Clicked += () => Game.App.Input.Enabled = false;
        Game.Tap("Panel");
        // If switching the input off released the touch again, a second release would follow the
        // click.
        Assert.Equal(["press", "possible", "release", "click"], _heard);
        Assert.Empty(Game.App.Input.Touches);
    }

    [Fact]
    public void Losing_the_window_focus_releases_what_is_pressed()
    {
        Tile("Panel", new(0, 0), new(400, 400)).Add(new CallRecorder(_heard));
        Game.Push(InputKind.Down, new(512, 384));
        Game.Push(InputKind.Move, new(600, 384));
        Game.App.SetFocus(false);
        // The move of 88 pixels has begun a drag, so its end must be reported too. No click comes
        // between the two, unlike after a normal release.
        Assert.Equal(["release", "end"], _heard[^2..]);
        Assert.Empty(Game.App.Input.Touches);
    }

    [Fact]
    public void Tapping_a_covered_or_missing_node_in_a_test_fails_with_the_reason()
    {
        Tile("Below", new(0, 0), new(100, 100));
        Tile("Scrim", new(0, 0), new(1000, 700));
        // The scrim was created later and is larger, so it lies in front. Tap has to fail here, or
        // tests could press buttons that a player cannot reach.
        Assert.Contains("Canvas/Scrim' covers it", Assert.Throws<InvalidOperationException>(() => Game.Tap("Below")).Message);
        Assert.Contains("no active node 'Close'", Assert.Throws<InvalidOperationException>(() => Game.Tap("Close")).Message);
    }

    /// <summary>
    /// Among siblings with the same order, the one created later is in front. PlainColor is what
    /// catches the input.
    /// </summary>
    private Node Tile(string name, Vector2 at, Vector2 size, Node? parent = null)
    {
        var node = new Node(name, parent ?? Canvas) { Size = size, Offset = at };
        node.Add(new PlainColor());
        return node;
    }

    private sealed class CallRecorder(List<string> heard) : Component, IPressListener, IClickListener, IDragListener
    {
        public void OnPress(Pointer pointer) => heard.Add("press");
        public void OnRelease(Pointer pointer) => heard.Add("release");
        public void OnClick(Pointer pointer) => heard.Add(pointer.IsDragging ? "click while dragging" : "click");
        public void OnDragPossible(Pointer pointer) => heard.Add("possible");
        public void OnDragBegin(Pointer pointer) => heard.Add("begin");
        public void OnDrag(Pointer pointer) => heard.Add("drag");
        public void OnDragEnd(Pointer pointer) => heard.Add("end");
    }

    /// <summary>
    /// The name tells the nodes apart in the shared list. This one does not listen to drags, so
    /// moves leave no entry.
    /// </summary>
    private sealed class Presses(List<string> heard, string name) : Component, IPressListener, IClickListener
    {
        public void OnPress(Pointer pointer) => heard.Add($"{name} down");
        public void OnRelease(Pointer pointer) => heard.Add($"{name} up");
        public void OnClick(Pointer pointer) => heard.Add($"{name} click");
    }
}
