/*
 * Tests ScrollArea together with pointer, wheel and keyboard input. Make builds an area with
 * content of a fixed size, and MakePage fills such a page with eight buttons. Each test sends
 * input through Game, lets time pass until movement has ended where that matters, and then checks
 * Scrolled, the distance from the start of the content, or the focus. Position is the same place
 * as a fraction, but its Y runs the other way: 1 is the top and 0 the end.
 */
namespace Twinsight.Engine.Tests.Interface;

public sealed class ScrollTests : CanvasTest
{
    [Fact]
    public void A_page_follows_a_drag_keeps_its_momentum_and_springs_back_at_the_end()
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        Game.Drag("Page", new(0, -100), frames: 5);
        Assert.True(area.Scrolled.Y < 0, "The content can be dragged a little beyond its start.");
        // Beyond the start the content is pulled back, so after a second it must rest exactly at
        // the top.
        Game.StepSeconds(1);
        Assert.Equal(new(0, 1), area.Position);

        area.Scrolled = new(0, 200);
        Game.Drag("Page", new(0, 100), frames: 4);
        float atRelease = area.Scrolled.Y;
        Assert.True(area.Velocity.Y > 500);
        Game.StepSeconds(3);
        Assert.True(area.Scrolled.Y > atRelease + 50);
        Assert.Equal(Vector2.Zero, area.Velocity);
        // The content is 1000 high and the view 300, so it can scroll by 700 at most.
        Assert.InRange(area.Scrolled.Y, 0, 700);
    }

    [Fact]
    public void Dragging_a_list_by_one_of_its_buttons_does_not_click_the_button()
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        int clicks = 0;
        var button = new Node("Button", area.Content).At(100, 100, 200, 100);
        button.Add(new PlainColor());
        button.Add(new Button()).Clicked += () => clicks++;
        // The tap shows that the button does react, so a count of 1 after the drag means that the
        // drag added no click.
        Game.Tap("Button");
        Game.Drag("Button", new(0, 40));
        Assert.Equal(1, clicks);
        Assert.InRange(area.Scrolled.Y, 20, 60);
    }

    [Theory]
    // The drag ends on the row on which it began, and another row is now where it began.
    [InlineData("Row 2")]
    [InlineData("Row 3")]
    public void A_button_can_be_clicked_right_after_a_drag_where_that_began_or_ended(string clicked)
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        // Without momentum the rows stay where the drag leaves them, so it is known which row lies
        // under each point.
        area.Inertia = false;
        int clicks = 0;
        for (int i = 0; i < 10; i++)
        {
            var row = new Node($"Row {i}", area.Content).At(0, i * 100, 400, 100);
            row.Add(new PlainColor());
            row.Add(new Button()).Clicked += () => clicks++;
        }
        // Row 2 follows the pointer up by one row, and Row 3 takes its former place. All rows
        // share one counter, so a click caused by the drag itself would be noticed too.
        Game.Drag("Row 2", new(0, 100));
        Game.Tap(clicked);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Page_keys_scroll_the_page_when_no_control_has_focus()
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        // A page key moves by 255 of the 300 in view, so a strip of 45 stays visible. Select is
        // lazy: the keys are pressed in turn as the results are read, each from where the last one
        // left the page.
        Assert.Equal([255, 510, 255, 700, 0], ((Key[])[Key.PageDown, Key.PageDown, Key.PageUp, Key.End, Key.Home]).Select(Press));

        float Press(Key key)
        {
            Game.Type(key);
            Game.StepSeconds(1);
            return MathF.Round(area.Scrolled.Y);
        }
    }

    [Fact]
    public void A_button_beside_a_page_of_text_keeps_the_focus_while_the_page_scrolls()
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        // The button is a child of the area's own node, not of its content, so it stays in place
        // while the page scrolls.
        var close = new Node("Close", area.Node) { Size = new(50), Offset = new(150, 100) };
        close.Add(new PlainColor());
        close.Add(new Button());
        foreach (var key in (Key[])[Key.Tab, Key.PageDown, Key.PageDown]) Game.Type(key);
        Assert.Equal((true, close, 510), (Game.App.Input.Focus.IsVisible, Game.App.Input.Focus.Control?.Node, MathF.Round(area.Scrolled.Y)));
    }

    [Fact]
    public void A_nested_scroll_area_passes_on_drags_and_wheel_turns_in_the_other_direction()
    {
        var outer = Make("Outer", Canvas, new(600, 600), new(600, 2000));
        var strip = Make("Strip", outer.Content, new(500, 200), new(1500, 200), across: true);
        strip.Node.At(50, 50, 500, 200);
        Game.Drag("Strip", new(-80, 10));
        Assert.True(strip.Scrolled.X > 50 && outer.Scrolled.Y == 0);
        // The strip's momentum must have run out before its place is noted, because the next
        // checks expect exactly this value.
        Game.StepSeconds(3);
        float across = strip.Scrolled.X;
        Game.Drag("Strip", new(10, 80));
        Assert.True(strip.Scrolled.X == across && outer.Scrolled.Y > 50);

        // This must also end any momentum left from the drag, or the outer area wouldn't be
        // exactly one wheel step from the top later.
        outer.Position = new(0, 1);
        var over = strip.Node.Position;
        // A trackpad also reports a little sideways movement.
        Game.TurnWheel(over, new(0.05f, -1));
        Game.StepSeconds(1);
        Assert.Equal((across, outer.WheelStep), (strip.Scrolled.X, MathF.Round(outer.Scrolled.Y)));
        Game.TurnWheel(over, new(1, 0));
        Game.StepSeconds(1);
        Assert.Equal(across + strip.WheelStep, strip.Scrolled.X, 0.5f);
    }

    [Theory]
    [InlineData(0, 0, 700)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 0.25f, 525)]
    public void The_scroll_position_can_be_set_in_the_same_frame_as_the_content(float x, float y, float expected)
    {
        var node = new Node("Page", Canvas) { Size = new(400, 300) };
        var area = node.Add(new ScrollArea());
        area.Content.Add(new Column());
        area.Content.Add(new Fitter { Height = Fit.Preferred });
        for (int i = 0; i < 10; i++) new Node("Row", area.Content).Add(new LayoutItem { PreferredHeight = 100 });
        // No frame has run since the rows were added, so the area must lay out its content now to
        // know the range of 10 × 100 - 300 = 700. A position of 0.25 then means 0.75 × 700 = 525
        // from the top.
        area.Position = new(x, y);
        Assert.Equal(expected, area.Scrolled.Y, 0.01f);
        Game.Step();
        // The layout in the next frame must not move the content again.
        Assert.Equal(y, area.Position.Y, 0.001f);
    }

    [Fact]
    public void A_mirrored_scroll_area_follows_the_finger()
    {
        Canvas.Scale *= new Vector2(-1, 1);
        var strip = Make("Strip", Canvas, new(500, 200), new(1500, 200), across: true);
        // On the mirrored canvas, a drag to the right on the screen is one to the left for the
        // strip, which scrolls it forwards.
        Game.Drag("Strip", new(80, 0));
        Assert.True(strip.Scrolled.X > 50);
    }

    [Theory]
    // The player clicked the button above the page, or the page's first button, before scrolling.
    [InlineData("Bar", 1, "4")]
    [InlineData("0", 1, "4")]
    [InlineData("Bar", -1, "5")]
    public void Tab_continues_at_the_part_of_the_page_that_is_in_view(string clicked, int way, string reached)
    {
        var bar = new Node("Bar", Canvas) { Size = new(300, 50), Offset = new(0, 250) };
        bar.Add(new PlainColor());
        bar.Add(new Button());
        var area = MakePage(static _ => { });
        Game.Tap(clicked);
        // The view now shows 440 to 740. Button 3 (360 to 460) and button 6 (720 to 820) are cut
        // off, so 4 is the first button wholly in view and 5 the last.
        area.Scrolled = new(0, 440);
        Game.Step();
        Game.Type(Key.Tab);
        // After a click on the bar, the first Tab stays there, and only the second enters the
        // page: forwards at button 4, backwards at button 5. Button 0 has been scrolled away, so
        // from there a single Tab is enough.
        if (clicked == "Bar") Game.Type(Key.Tab, shift: way < 0);
        Game.StepSeconds(1);
        Assert.Equal(reached, Game.App.Input.Focus.Control?.Node.Name);
    }

    [Fact]
    public void Enter_presses_the_main_button_when_the_focused_one_in_a_nested_strip_is_scrolled_away()
    {
        var pressed = new List<string>();
        var page = MakePage(pressed.Add);
        page.Content.Find("6")?.GetOrAdd<Button>().IsMain = true;
        var strip = Make("Strip", page.Content, new(300, 100), new(900, 100), across: true);
        strip.Node.At(50, 0, 300, 100);
        foreach (string name in (string[])["Left", "Right"])
        {
            // Right spans 500 to 800 in a strip that shows 300, so it is out of view until the
            // strip scrolls.
            var node = new Node(name, strip.Content).At(name == "Left" ? 0 : 500, 0, 300, 100);
            node.Add(new PlainColor());
            node.Add(new Button()).Clicked += () => pressed.Add(name);
        }
        Game.App.Input.Focus.Set(strip.Content.Find("Left")?.Get<Button>());
        Game.Type(Key.Right);
        // The strip is still scrolling to the focused button.
        Game.Type(Key.Enter);
        Game.StepSeconds(1);
        // The page now shows 700 to 1000. The strip at the top is gone, while button 6 at 720 to
        // 820 is in view, so Enter must go to this main button.
        page.Scrolled = new(0, 700);
        Game.Step();
        Game.Type(Key.Enter);
        Assert.Equal(["Right", "6"], pressed);
    }

    [Fact]
    public void Tab_scrolls_to_buttons_outside_the_view()
    {
        string pressed = "";
        var area = MakePage(name => pressed += name);
        for (int i = 0; i < 7; i++)
        {
            Game.Type(Key.Tab);
            Game.StepSeconds(0.5);
        }
        Game.Type(Key.Enter);
        Assert.Equal("6", pressed);
        // Button 6 ends at 820, so it is wholly in view only from 820 - 300 = 520 on, and the page
        // ends at 700.
        Assert.InRange(area.Scrolled.Y, 500, 700);
    }

    [Fact]
    public void Enter_does_not_press_a_button_that_was_scrolled_away()
    {
        string pressed = "";
        MakePage(name => pressed += name);
        Game.Type(Key.Tab);
        Game.TurnWheel(Game.App.Screen.Size / 2, new(0, -9));
        Game.StepSeconds(1);
        Game.Type(Key.Enter);
        // Unlike in the test with the nested strip, no button is the main one, so Enter must do
        // nothing at all.
        Assert.Equal("", pressed);
    }

    /// <summary>Tests a page whose scrolling is disabled, and one that still moves after a drag.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_focused_control_of_a_page_is_in_view(bool swings)
    {
        var area = MakePage(static _ => { });
        if (swings) Game.Drag("2", new(0, 100), 3);
        else area.Enabled = false;
        for (int i = 0; i < 4; i++)
        {
            Game.Type(Key.Tab);
            Game.StepSeconds(swings ? 2 : 0.5);
            var marked = Game.App.Input.Focus.Control!.Node; // Tab has moved the focus to a control
            // The node found at the button's middle is the button itself only if that point isn't
            // cut off by the page.
            Assert.True(Game.App.Input.NodeAt(marked.ToScreen(marked.Rect.Middle)) == marked, $"{marked.Name} is out of view.");
        }
    }

    [Fact]
    public void Arrow_keys_scroll_a_page_without_controls()
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        Game.Type(Key.Down);
        Game.Type(Key.Down);
        Game.StepSeconds(1);
        // With no control to move the focus to, each arrow key scrolls as far as one wheel step.
        Assert.Equal(2 * area.WheelStep, area.Scrolled.Y, 0.5f);
    }

    private ScrollArea MakePage(Action<string> press)
    {
        var area = Make("Page", Canvas, new(400, 300), new(400, 1000));
        for (int i = 0; i < 8; i++)
        {
            // Buttons begin every 120 and are 100 high, so the last one ends at 940 of 1000. Tests
            // rely on these numbers for what is in view.
            var node = new Node($"{i}", area.Content).At(50, i * 120, 300, 100);
            node.Add(new PlainColor());
            node.Add(new Button()).Clicked += () => press(node.Name);
        }
        return area;
    }

    private ScrollArea Make(string name, Node parent, Vector2 size, Vector2 content, bool across = false)
    {
        var node = new Node(name, parent) { Size = size };
        var area = node.Add(new ScrollArea { Horizontal = across, Vertical = !across });
        area.Content.Size = content;
        // One frame lays out the area, so that taps and drags find their nodes.
        Game.Step();
        return area;
    }
}
