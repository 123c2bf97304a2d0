/*
 * Tests visual effects by looking at rendered pixels or at the scale, opacity and position of
 * nodes at chosen moments. Time moves only when the stage steps its game, so an animation can be
 * stopped partway and inspected. Callbacks write to the events recorded by the stage, which gives
 * their order.
 */
namespace Twinsight.Extras.Tests;

public sealed class EffectTests : IDisposable
{
    /// <summary>
    /// The field is not read-only because the popup test replaces the stage, and Dispose must then
    /// end the new one.
    /// </summary>
    private ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(0.25f)]
    [InlineData(0.35f)]
    [InlineData(0)]
    public void Two_round_holes_highlight_parts_of_the_screen(float size)
    {
        new Node("White", _stage.Screen).Stretch().Add(new PlainColor());
        // The positions may be set before the highlight is first shown.
        var highlight = new Node("Highlight", _stage.Screen) { Active = false }.Stretch().Add(new HighlightImageComponent());
        highlight.SetParams(new Vector2(0.25f, 0.5f), new Vector2(0.75f, 0.7f), size);
        highlight.Node.Active = true;
        _stage.Game.Step();
        using var picture = _stage.Game.TakePicture();
        // The size is the diameter as a share of the screen width: 0.25 of 1024 gives a radius of
        // 128, and 0.35 gives 179.
        int radius = (int)(1024 * size / 2);
        // Positions are shares counted from the lower left, while pixels count from the top: 0.7
        // of 768 is about 538 from below, which is row 230 from above.
        foreach (var (x, y) in new[] { (256, 384), (768, 230) })
        {
            // Checks the left and right, then the upper and lower edge of each hole. The 3 pixels
            // on either side of the radius keep the test away from the blended edge.
            for (int side = -1; side <= 1 && radius > 0; side += 2)
            {
                Assert.Equal(SKColors.White, picture.GetPixel(x + side * (radius - 3), y));
                Assert.Equal(SKColors.White, picture.GetPixel(x, y + side * (radius - 3)));
                Assert.NotEqual(SKColors.White, picture.GetPixel(x + side * (radius + 3), y));
                Assert.NotEqual(SKColors.White, picture.GetPixel(x, y + side * (radius + 3)));
            }
            // With size zero there is no hole, so even the centre must be covered.
            Assert.Equal(radius > 0, picture.GetPixel(x, y) == SKColors.White);
        }
    }

    [Fact]
    public void A_picture_can_cover_the_screen_around_the_holes()
    {
        new Node("White", _stage.Screen).Stretch().Add(new PlainColor());
        // One red and one lime pixel, stretched across the screen, show whether the picture covers
        // it from side to side.
        var halves = new SKBitmap(2, 1);
        (halves.Pixels, var highlight) = ([SKColors.Red, SKColors.Lime], new Node("Highlight", _stage.Screen).Stretch().Add(new HighlightImageComponent()));
        highlight.Node.Get<Spotlight>()!.Color = SKColors.White; // the component adds a spotlight
        highlight.Texture = new Texture(SKImage.FromBitmap(halves));
        _stage.Game.Step();
        using (var picture = _stage.Game.TakePicture())
            Assert.Equal((SKColors.Red, SKColors.White, SKColors.Lime), (picture.GetPixel(20, 384), picture.GetPixel(512, 384), picture.GetPixel(1000, 384)));
        highlight.Texture = null;
        using var plain = _stage.Game.TakePicture();
        // The white colour of the spotlight stays when the picture is removed, so the covered left
        // side is now white.
        Assert.Equal(SKColors.White, plain.GetPixel(20, 384));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Menu_popups_fade_and_on_phones_also_slide_up(bool isPhone)
    {
        // Only one app can run at a time, so the first stage must end before the one for the
        // chosen device starts.
        _stage.Dispose();
        var stage = _stage = new ElementStage(isPhone);
        var window = new Node("Popup", stage.Screen).Stretch();
        var body = new Node("Body", window) { Size = new Vector2(100) };
        var group = body.Add(new Group());
        var show = window.Add(new PopupShowAnimationMenuMode([group], body));
        var hide = window.Add(new PopupHideAnimationMenuMode([group], body));
        // Adding the components is enough to put the popup into its start state, invisible and on
        // phones also moved down.
        Assert.Equal((0, isPhone ? -333.5f : 0), (group.Alpha, body.LocalPosition.Y));
        show.PlayShow(() => stage.RecordedEvents.Add("visible"), () => stage.RecordedEvents.Add("done"));
        stage.Game.StepSeconds(0.19);
        Assert.Equal(["visible"], stage.RecordedEvents);
        // The show animation takes longer on phones: it is done within 0.31 seconds there and
        // within 0.21 otherwise.
        stage.Game.StepSeconds(isPhone ? 0.12 : 0.02);
        Assert.Equal(["visible", "done"], stage.RecordedEvents);
        Assert.Equal((1, 0), (group.Alpha, body.LocalPosition.Y));
        // The event records opacity and position at the moment of the callback, because they can
        // change again afterwards.
        hide.PlayHide(() => stage.RecordedEvents.Add($"hidden at {group.Alpha}, {body.LocalPosition.Y}"), () => stage.RecordedEvents.Add("gone"));
        stage.Game.StepSeconds(0.4);
        Assert.Equal([$"hidden at 0, {(isPhone ? -483.5f : 0)}", "gone"], stage.RecordedEvents[2..]);
        // After hiding, the opacity is back at 1, although it was 0 when the hidden callback ran.
        Assert.Equal(1, group.Alpha);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_element_pops_up_each_time_it_is_shown_or_only_once(bool onlyOnce)
    {
        var node = new Node("Star", _stage.Screen);
        node.Add(new ShowAnimationOnEnable(onlyOnce));
        // The component supplies the group itself and starts from zero in the same call, before
        // any frame is drawn.
        Assert.Equal((0, 0), (node.Scale.X, node.Get<Group>()?.Alpha));
        _stage.Game.StepSeconds(0.1);
        // The element may be shown again while it is still growing.
        (node.Active, node.Active) = (false, true);
        // Shown again after 0.1 seconds, the element either jumps to its final state, if it may
        // pop up only once, or starts again from zero.
        Assert.Equal(onlyOnce ? (1, 1) : (0, 0), (node.Scale.X, node.Get<Group>()?.Alpha));
        _stage.Game.StepSeconds(0.5);
        Assert.Equal((1, 1), (node.Scale.X, node.Get<Group>()?.Alpha));
    }

    [Fact]
    public void A_day_shown_on_the_screen_changes_at_midnight()
    {
        var text = new Node("Day", _stage.Screen).Add(new Text());
        text.Node.Add(new DayToTextComponent());
        var day = _stage.Game.App.Clock.LocalNow.Day;
        Assert.Equal($"{day}", text.Content);
        _stage.Game.TimeShift = TimeSpan.FromDays(1);
        // The text does not have to change in the very next frame, but it must do so within 1.1
        // seconds.
        _stage.Game.StepSeconds(1.1);
        Assert.Equal($"{day + 1}", text.Content);
    }
}
