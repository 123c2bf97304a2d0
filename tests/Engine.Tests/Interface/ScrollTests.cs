using System.Numerics;
using Twinsight.Engine;

namespace Twinsight.Engine.Tests.Interface;

public sealed class ScrollTests : IDisposable
{
    private readonly Headless _game = new(new Vector2(1024, 768));
    private readonly Node _canvas = new("Canvas");

    public ScrollTests() => _canvas.Add(new Canvas());

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_drag_moves_the_content_swings_on_and_springs_back_at_the_end()
    {
        var area = Make("Page", _canvas, new(400, 300), new(400, 1000));
        _game.Drag("Page", new(0, -100), frames: 5);
        Assert.True(area.Scrolled.Y < 0, "It gives way beyond its start.");
        _game.StepSeconds(1);
        Assert.Equal(new(0, 1), area.Position);

        area.Scrolled = new(0, 200);
        _game.Drag("Page", new(0, 100), frames: 4);
        float atRelease = area.Scrolled.Y;
        Assert.True(area.Velocity.Y > 500);
        _game.StepSeconds(3);
        Assert.True(area.Scrolled.Y > atRelease + 50);
        Assert.Equal(Vector2.Zero, area.Velocity);
        Assert.InRange(area.Scrolled.Y, 0, 700);
    }

    [Fact]
    public void A_pressed_button_is_let_go_when_the_list_is_dragged_by_it()
    {
        var area = Make("Page", _canvas, new(400, 300), new(400, 1000));
        int clicks = 0;
        var button = new Node("Button", area.Content).At(100, 100, 200, 100);
        button.Add(new PlainColor());
        button.Add(new Button()).Clicked += () => clicks++;
        _game.Tap("Button");
        _game.Drag("Button", new(0, 40));
        Assert.Equal(1, clicks);
        Assert.InRange(area.Scrolled.Y, 20, 60);
    }

    [Fact]
    public void A_drag_across_goes_to_the_outer_area_and_the_wheel_to_the_one_that_can_turn()
    {
        var outer = Make("Outer", _canvas, new(600, 600), new(600, 2000));
        var strip = Make("Strip", outer.Content, new(500, 200), new(1500, 200), across: true);
        strip.Node.At(50, 50, 500, 200);
        _game.Drag("Strip", new(-80, 10));
        Assert.True(strip.Scrolled.X > 50 && outer.Scrolled.Y == 0);
        _game.StepSeconds(3);
        float across = strip.Scrolled.X;
        _game.Drag("Strip", new(10, 80));
        Assert.True(strip.Scrolled.X == across && outer.Scrolled.Y > 50);

        outer.Position = new(0, 1);
        var over = strip.Node.Position;
        _game.Wheel(over, new(0, -1));
        _game.StepSeconds(1);
        Assert.Equal((across, outer.WheelStep), (strip.Scrolled.X, MathF.Round(outer.Scrolled.Y)));
        _game.Wheel(over, new(1, 0));
        _game.StepSeconds(1);
        Assert.Equal(across + strip.WheelStep, strip.Scrolled.X, 0.5f);
    }

    [Theory]
    [InlineData(0, 0, 700)]
    [InlineData(0, 1, 0)]
    [InlineData(0, 0.25f, 525)]
    public void The_place_can_be_set_in_the_same_breath_as_the_content(float x, float y, float expected)
    {
        var node = new Node("Page", _canvas) { Size = new(400, 300) };
        var area = node.Add(new ScrollArea());
        area.Content.Add(new Column());
        area.Content.Add(new Fitter { Height = Fit.Preferred });
        for (int i = 0; i < 10; i++) new Node("Row", area.Content).Add(new LayoutItem { PreferredHeight = 100 });
        area.Position = new(x, y);
        Assert.Equal(expected, area.Scrolled.Y, 0.01f);
        _game.Step();
        Assert.Equal(y, area.Position.Y, 0.001f);
    }

    [Fact]
    public void A_mirrored_strip_follows_the_finger()
    {
        _canvas.Scale *= new Vector2(-1, 1);
        var strip = Make("Strip", _canvas, new(500, 200), new(1500, 200), across: true);
        _game.Drag("Strip", new(80, 0));
        Assert.True(strip.Scrolled.X > 50);
    }

    [Fact]
    public void The_keyboard_reaches_what_is_scrolled_out_of_view()
    {
        var area = Make("Page", _canvas, new(400, 300), new(400, 1000));
        string pressed = "";
        for (int i = 0; i < 8; i++)
        {
            var node = new Node($"{i}", area.Content).At(50, i * 120, 300, 100);
            node.Add(new PlainColor());
            node.Add(new Button()).Clicked += () => pressed += node.Name;
        }
        for (int i = 0; i < 7; i++)
        {
            _game.Type(Key.Tab);
            _game.StepSeconds(0.5);
        }
        _game.Type(Key.Enter);
        Assert.Equal("6", pressed);
        Assert.InRange(area.Scrolled.Y, 500, 700);
    }

    private ScrollArea Make(string name, Node parent, Vector2 size, Vector2 content, bool across = false)
    {
        var node = new Node(name, parent) { Size = size };
        var area = node.Add(new ScrollArea { Horizontal = across, Vertical = !across });
        area.Content.Size = content;
        _game.Step();
        return area;
    }
}
