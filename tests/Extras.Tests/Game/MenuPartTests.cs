/*
 * Builds a switch from bare nodes and checks its word, knob, colour and change event, both when it
 * is set directly and when it is tapped.
 */
namespace Twinsight.Extras.Tests;

public sealed class MenuPartTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    private Headless Game => _stage.Game;

    [Fact]
    public void A_switch_shows_the_word_on_or_off()
    {
        var node = new Node("Switch", _stage.Screen) { Size = new Vector2(80, 40) };
        var area = node.Add(new Plate());
        var (knob, word) = (new Node("Knob", node), new Node("Word", node).Add(new Text()));
        var toggle = node.Add(new CustomToggle(node.Add(new Button()), area, knob, word));
        var told = new List<bool>();
        toggle.OnValueChangeEvent += told.Add;
        // Sets the value it already has, so the list of told values stays empty; it later holds
        // just the tap and the final reset.
        toggle.SetToggleValueFast(false);
        Assert.Equal(("Off", -20), (word.Content, knob.Offset.X));
        Game.Step();
        Game.Tap("Switch");
        Assert.Equal("On", word.Content);
        // The word changes at once, but the knob slides: right after the tap it is still in the
        // left half, and it arrives at 20 within 0.3 seconds.
        Assert.InRange(knob.Offset.X, -20, 0);
        Game.StepSeconds(0.3);
        Assert.Equal((20, new SKColor(0xFF, 0xC3, 0xB7)), (knob.Offset.X, area.Color));
        toggle.SetToggleValueFast(false);
        Assert.Equal(-20, knob.Offset.X);
        Assert.Equal([true, false], told);
    }
}
