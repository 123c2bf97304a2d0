/*
 * Checks that a button disabled through its group regains its normal colour when it is enabled and
 * shown again in the same frame.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

/// <summary>Tests how buttons look.</summary>
public sealed class ButtonTests
{
    [Fact]
    public void A_button_that_is_enabled_while_its_window_opens_does_not_look_disabled()
    {
        using var stage = new ElementStage();
        var button = Buttons.Round(stage.Screen, "gear").Node;
        var group = button.Add(new Group());
        var color = button.GetBelow<Plate>()?.Color;
        group.Interactable = false;
        stage.Game.Step(2);
        Assert.NotEqual(color, button.GetBelow<Plate>()?.Color);
        // The button is hidden while it still looks disabled, so that old look must not survive
        // its return.
        button.Active = false;
        stage.Game.Step(2);
        (button.Active, group.Interactable) = (true, true);
        stage.Game.Step(2);
        Assert.Equal(color, button.GetBelow<Plate>()?.Color);
    }
}
