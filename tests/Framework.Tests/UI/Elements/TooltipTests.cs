namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class TooltipTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    // In the middle of the screen the tip is centred above its element, or below it if requested.
    [InlineData(0.5f, false)]
    [InlineData(0.5f, true)]
    // At the edge of the screen a centred tip would leave the screen.
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_tooltip_stays_on_the_screen_and_its_arrow_points_to_its_element(float across, bool isBelow)
    {
        var thing = new Node("Thing", _stage.Screen) { Size = new Vector2(80, 30), Anchor = new Vector2(across, 0.5f), Pivot = new Vector2(across, 0.5f) };
        thing.Add(new InputCatcher());
        Tooltip.Put(thing, Words.Plain("A few words that are wider than the thing itself"), isBelow: isBelow);
        _stage.Game.Step(2);
        _stage.Game.Hover(thing.ToScreen(thing.Rect.Middle));
        _stage.Game.StepSeconds(1);
        var bubble = thing.GetBelow<Bubble>()!; // created when the mouse entered the element
        Assert.Equal(1, bubble.Node.GetOrAdd<Group>().Alpha);
        var box = bubble.Node.Rect;
        Vector2 min = bubble.Node.ToScreen(box.Min), max = bubble.Node.ToScreen(box.Max);
        Assert.True(min.X > 0 && max.X < _stage.Game.App.Screen.Size.X, $"from {min.X} to {max.X}");
        var middle = thing.ToScreen(thing.Rect.Middle);
        Assert.Equal(middle.X, float.Lerp(min.X, max.X, bubble.Arrow), 0.5f);
        Assert.Equal(isBelow, max.Y < middle.Y);
        _stage.Game.Hover(Vector2.One);
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, bubble.Node.GetOrAdd<Group>().Alpha);
    }

    [Fact]
    public void An_element_that_appears_under_a_resting_mouse_shows_its_tooltip_only_after_a_move()
    {
        _stage.Game.Hover(_stage.Game.App.Screen.Size / 2);
        _stage.Game.Step(2);
        var thing = new Node("Thing", _stage.Screen) { Size = new Vector2(80, 30), Anchor = new Vector2(0.5f) };
        thing.Add(new InputCatcher());
        Tooltip.Put(thing, Words.Plain("A few words"));
        _stage.Game.StepSeconds(1);
        Assert.Null(thing.GetBelow<Bubble>());
        _stage.Game.Hover(_stage.Game.App.Screen.Size / 2 + Vector2.One);
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, Alpha());
        // The screen closes while the tip is open, and opens again when the mouse is somewhere else.
        thing.Active = false;
        _stage.Game.Hover(Vector2.One);
        thing.Active = true;
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, Alpha());

        float? Alpha() => thing.GetBelow<Bubble>()?.Node.GetOrAdd<Group>().Alpha;
    }
}
