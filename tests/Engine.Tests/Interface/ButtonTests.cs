namespace Twinsight.Engine.Tests.Interface;

public sealed class ButtonTests : CanvasTest
{
    private readonly List<string> _log = [];

    [Fact]
    public void Listeners_are_called_in_order_as_often_as_added_and_may_change_during_a_click()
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
        Assert.Equal(["first", "second", "second"], _log);
        Game.Tap("Play");
        Assert.Equal(["first", "second"], _log[3..]);
        button.Forget();
        Game.Tap("Play");
        Assert.Equal(5, _log.Count);
    }

    [Fact]
    public void A_button_shows_its_state_and_a_disabled_group_takes_its_clicks()
    {
        var group = Canvas.Add(new Group());
        var button = Make("Play", 0, 0);
        var look = button.Target!; // made with one
        var at = button.Node.Position;
        Assert.Equal(ControlState.Normal, button.State);
        Game.Hover(at);
        Assert.Equal(ControlState.Hovered, button.State);
        Game.Push(InputKind.Down, at);
        Assert.Equal(ControlState.Pressed, button.State);
        Game.StepSeconds(0.2);
        Assert.Equal(button.Colors.Pressed, look.Shade);
        Game.Push(InputKind.Move, at + new Vector2(0, 300));
        Game.Step();
        Assert.NotEqual(ControlState.Pressed, button.State);
        Game.Push(InputKind.Up, at + new Vector2(0, 300));
        Assert.Empty(_log);

        group.Interactable = false;
        Game.Tap("Play");
        Assert.Equal(ControlState.Disabled, button.State);
        Assert.Empty(_log);
    }

    [Fact]
    public void The_keyboard_walks_through_what_a_pointer_could_press()
    {
        Make("A", -200, 100);
        Make("B", 200, 100);
        Make("C", -200, -100).Interactable = false;
        Make("D", 200, -100);
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Game.Type(Key.Tab);
        Game.Type(Key.Space);
        Game.Type(Key.Down);
        Game.Type(Key.Enter);
        Game.Type(Key.Tab);
        Game.Type(Key.Tab, shift: true);
        Game.Type(Key.Enter);
        Assert.Equal(["A", "B", "D", "D"], _log);

        var popup = new Node("Popup", Canvas).Stretch();
        popup.Add(new PlainColor());
        Make("OK", 0, 0, popup);
        _log.Clear();
        Game.Type(Key.Enter);
        Assert.Empty(_log);
        Game.Type(Key.Tab);
        Game.Type(Key.Enter);
        Assert.Equal(["OK"], _log);
    }

    private Button Make(string name, float x, float y, Node? parent = null)
    {
        var node = new Node(name, parent ?? Canvas) { Size = new(120, 60), Offset = new(x, y) };
        node.Add(new PlainColor());
        var button = node.Add(new Button());
        button.Clicked += () => _log.Add(name);
        if (name == "Play") button.Forget();
        return button;
    }
}
