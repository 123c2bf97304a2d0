/*
 * Steps a headless game by hand to check what RewardAnimationFX does to a node's sprites once
 * OnReward is called: a thing marked gone loses its sprite, and a thing with several drawings
 * cycles through them. Each test attaches the effect to the node and takes one step before giving
 * the reward, then reads the outcome from the sprites.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests;

public sealed class RewardAnimationTests
{
    [Fact]
    public void A_thing_that_is_replaced_by_another_stays_visible_until_the_picture_is_completed()
    {
        using var game = new Headless();
        var thing = new Node("Umbrella");
        var sprite = thing.Add(new Sprite());
        var effect = thing.Add(new RewardAnimationFX(new BundleEffect { gone = true }, []));
        game.Step();
        Assert.True(sprite.Enabled);
        effect.OnReward();
        game.Step();
        Assert.False(sprite.Enabled);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_thing_of_a_completed_picture_shows_its_drawings_in_turn(bool isSmooth)
    {
        using var game = new Headless();
        Picture[] drawings = [.. Enumerable.Range(0, 3).Select(static _ => new Texture(SKImage.Create(new SKImageInfo(4, 4))))];
        var thing = new Node("Flag");
        // The sprite starts with the last drawing, so finding drawing 0 in the first turn proves
        // that the effect has changed it.
        thing.Add(new Sprite(drawings[2]));
        var effect = thing.Add(new RewardAnimationFX(new BundleEffect { frames = ["", "", ""], secondsPerFrame = 1, smooth = isSmooth }, drawings));
        game.Step();
        effect.OnReward();
        // Each drawing lasts one second, so the checks fall at 0.97, 1.97, 2.97 and so on, just
        // before a change. Seven turns give 0, 1, 2, 0, 1, 2, 0 and so pass the end of the list
        // twice.
        game.StepSeconds(0.97);
        for (int i = 0; i < 7; i++)
        {
            // With smooth changes, the previous drawing has almost faded out by now.
            var shown = Assert.Single(thing.AllBelow<Sprite>(), static sprite => sprite.Color.Alpha > 10);
            Assert.Equal((i % 3, true), (Array.IndexOf(drawings, shown.Picture), shown.Color.Alpha > 250));
            // Sprites that fade into each other must share one place on the screen, or the thing
            // would seem to jump.
            Assert.Single(thing.AllBelow<Sprite>().Select(static sprite => sprite.Node.ToScreen(sprite.Node.Rect.Middle)).Distinct());
            game.StepSeconds(0.5);
            Assert.Equal(isSmooth ? 2 : 1, thing.AllBelow<Sprite>().Count(static sprite => sprite.Color.Alpha > 50));
            game.StepSeconds(0.5);
        }
    }
}
