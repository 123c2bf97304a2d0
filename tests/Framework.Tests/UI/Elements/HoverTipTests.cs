/*
 * Moves a simulated mouse over a thing with a tip and checks where the tip's bubble appears and
 * when it shows or fades. The bubble is created below the thing only once the mouse calls for it,
 * so the tests look it up after hovering and waiting. Its visibility is read from the alpha of its
 * group: 1 is fully shown, 0 is gone.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class HoverTipTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    // Above a thing in the middle, and below one that has its room there.
    [InlineData(0.5f, false)]
    [InlineData(0.5f, true)]
    // It would else leave the screen.
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_tip_stays_on_the_screen_while_its_arrow_points_to_the_thing(float across, bool isBelow)
    {
        // With the same anchor and pivot, 0 puts the thing against the left edge of the screen and
        // 1 against the right edge.
        var thing = new Node("Thing", _stage.Screen) { Size = new Vector2(80, 30), Anchor = new Vector2(across, 0.5f), Pivot = new Vector2(across, 0.5f) };
        thing.Add(new InputCatcher());
        HoverTip.Put(thing, Words.Plain("A few words that are wider than the thing itself"), isBelow: isBelow);
        _stage.Game.Step(2);
        _stage.Game.Hover(thing.ToScreen(thing.Rect.Middle));
        _stage.Game.StepSeconds(1);
        var bubble = thing.GetBelow<Bubble>()!; // the mouse has called it
        Assert.Equal(1, bubble.Node.Need<Group>().Alpha);
        var box = bubble.Node.Rect;
        Vector2 min = bubble.Node.ToScreen(box.Min), max = bubble.Node.ToScreen(box.Max);
        Assert.True(min.X > 0 && max.X < _stage.Game.App.Screen.Size.X, $"from {min.X} to {max.X}");
        var middle = thing.ToScreen(thing.Rect.Middle);
        // The arrow's place is a fraction of the bubble's width: in a bubble from 100 to 300, 0.25
        // is at 150.
        Assert.Equal(middle.X, float.Lerp(min.X, max.X, bubble.Arrow), 0.5f);
        // Screen positions grow upwards, so a bubble below the thing has its top edge under the
        // thing's middle.
        Assert.Equal(isBelow, max.Y < middle.Y);
        _stage.Game.Hover(Vector2.One);
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, bubble.Node.Need<Group>().Alpha);
    }

    [Fact]
    public void A_thing_that_appears_under_a_still_mouse_says_nothing_until_that_moves()
    {
        _stage.Game.Hover(_stage.Game.App.Screen.Size / 2);
        _stage.Game.Step(2);
        var thing = new Node("Thing", _stage.Screen) { Size = new Vector2(80, 30), Anchor = new Vector2(0.5f) };
        thing.Add(new InputCatcher());
        HoverTip.Put(thing, Words.Plain("A few words"));
        _stage.Game.StepSeconds(1);
        // No bubble exists yet, because the mouse was there before the thing.
        Assert.Null(thing.GetBelow<Bubble>());
        _stage.Game.Hover(_stage.Game.App.Screen.Size / 2 + Vector2.One);
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, Alpha());
        // Its screen goes with the tip open, and comes back when the mouse is elsewhere.
        thing.Active = false;
        // The mouse leaves while the thing is inactive, so the tip must close without having seen
        // it go.
        _stage.Game.Hover(Vector2.One);
        thing.Active = true;
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, Alpha());

        float? Alpha() => thing.GetBelow<Bubble>()?.Node.Need<Group>().Alpha;
    }
}
