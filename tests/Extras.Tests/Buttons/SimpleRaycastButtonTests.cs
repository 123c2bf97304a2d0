/*
 * Taps a button area by its node name twice, before and after its subscribers are removed. The
 * single entry in the list shows that the first tap was heard and the second was not.
 */
namespace Twinsight.Extras.Tests;

public sealed class SimpleRaycastButtonTests : IDisposable
{
    private readonly ElementStage _stage = new();

    private List<string> Heard => _stage.RecordedEvents;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_raycast_button_clicks_without_a_sound()
    {
        var area = new Node("Area", _stage.Screen) { Size = new Vector2(100) }.Add(new SimpleRaycastButton());
        area.Subscribe(Heard.Add, "clicked");
        _stage.Game.Step();
        _stage.Game.Tap("Area");
        area.UnsubscribeAll();
        _stage.Game.Tap("Area");
        Assert.Equal(["clicked"], Heard);
    }
}
