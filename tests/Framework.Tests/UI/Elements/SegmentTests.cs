/*
 * Checks a row of segments: how it reports clicks, moves its marker, shows badges and separators,
 * and follows the theme. The constructor puts one control on the stage, and each test fills it
 * with as many segments as it needs, which also selects the first one. Clicks go to the stage's
 * recorded events as the index of the segment. The selection is read from the marker's anchors, so
 * the tests see what a player sees and not an inner value.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class SegmentTests : IDisposable
{
    private readonly ElementStage _stage = new();
    private readonly SegmentedControlsV2 _control;

    public SegmentTests() => _control = Segments.Put(_stage.Screen).At(100, 100, 408);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Segments_report_clicks_only_while_subscribed_and_do_not_select_by_themselves()
    {
        Init(2);
        _stage.Game.Step();
        Tap(1);
        _control.Subscribe();
        Tap(1);
        _control.Unsubscribe();
        Tap(0);
        // Only the second of the three taps came while the control was subscribed.
        Assert.Equal(["1"], _stage.RecordedEvents);
        // The control leaves it to its owner to move the marker after a click.
        Assert.Equal(0, Marker);
    }

    [Fact]
    public void Segments_created_with_a_callback_select_the_clicked_one_and_report_it_once()
    {
        var control = Segments.Put(_stage.Screen, [1, 2], i => _stage.RecordedEvents.Add($"{i}")).At(100, 300, 408);
        _stage.Game.Step();
        var second = control.Node.Find("Inside/Items")!.Children[1];
        // The second tap hits the segment that is already selected and must not be reported again.
        for (int i = 0; i < 2; i++) _stage.Game.TapAt(second.ToScreen(second.Rect.Middle));
        Assert.Equal(("1", 1), (string.Join(' ', _stage.RecordedEvents), control.Selected));
    }

    [Fact]
    public void The_marker_moves_to_the_selected_segment_within_0_3_seconds()
    {
        Init(4);
        _control.SelectControl(2, animated: true);
        _stage.Game.StepSeconds(0.15);
        // Halfway through its time, the marker is somewhere around 1, between the segments 0 and
        // 2.
        Assert.InRange(Marker, 0.5f, 1.5f);
        // Selecting the same target again must not restart the movement, or the marker would still
        // be on its way after 0.3 seconds in total.
        _control.SelectControl(2, animated: true);
        _stage.Game.StepSeconds(0.15);
        Assert.Equal(2, Marker, 0.001f);
    }

    [Fact]
    public void Initializing_segments_again_resets_the_selection()
    {
        Init(2);
        _control.SelectControl(1, animated: false);
        Init(2);
        Assert.Equal(0, Marker);
        // After the reset the control must not believe that segment 1 is still selected and ignore
        // this call.
        _control.SelectControl(1, animated: false);
        Assert.Equal(1, Marker);
    }

    [Fact]
    public void A_new_badge_appears_beside_the_title_with_an_animation()
    {
        Init(2);
        _control.SetControlBadge(1, "1", animated: true);
        var badge = Items.ElementAt(1).Find("Badge")!; // created by SetControlBadge
        // The badge grows from nothing, so it has no width before the first frame.
        Assert.Equal(0, badge.Scale.X);
        _stage.Game.StepSeconds(0.35);
        Assert.Equal(1, badge.Scale.X);
        var title = Items.ElementAt(1).Find("Titles")!; // every segment has a title
        Assert.Equal(8, badge.ToScreen(badge.Rect.Min).X - title.ToScreen(title.Rect.Max).X, 0.01f);
        _control.SetControlBadge(1, "2", animated: true);
        // A badge that is already visible changes its text without growing again.
        Assert.Equal((1, true), (badge.Scale.X, badge.Active));
        _control.SetControlBadge(1, null, animated: true);
        Assert.False(badge.Active);
    }

    [Theory]
    [InlineData(2, 0, "")]
    [InlineData(4, 0, ".||")]
    [InlineData(4, 2, "|..")]
    [InlineData(4, 3, "||.")]
    [InlineData(3, 1, "..")]
    public void Separators_are_visible_only_where_they_do_not_touch_the_selected_segment(int count, int selected, string lines)
    {
        // Separators of an earlier, longer control must not stay visible.
        Init(5);
        Init(count);
        _control.SelectControl(selected, animated: true);
        _stage.Game.StepSeconds(0.35);
        // Transparent separators stay active and keep their place in the string; those beyond the
        // current count are inactive and left out.
        var seen = _control.Node.Find("Inside/Separators")!.Children.Where(n => n.Active).Select(n => n.Get<Plate>()!.Color.Alpha > 0 ? '|' : '.');
        Assert.Equal(lines, string.Concat(seen));
        // Segments left over from the longer control are kept but must be inactive.
        Assert.Equal(count, Items.Count(n => n.Active));
    }

    [Fact]
    public void Open_segments_follow_a_change_of_the_theme()
    {
        Init(4);
        _control.SelectControl(2, animated: false);
        _control.SetControlBadge(3, 1);
        _stage.Game.Step();
        ThemeManager.ThemeStatic = 1;
        // The selected segment has the stronger ink. Each title holds several texts of which one
        // is visible, so the transparent ones are skipped.
        Assert.Equal([Tones.Ink2, Tones.Ink2, Tones.Ink, Tones.Ink2],
            Items.Select(i => i.Find("Titles")!.AllBelow<Text>().Single(t => t.Color.Alpha > 0).Color));
        // With segment 2 of four selected, only the first separator is visible.
        Assert.Equal([Tones.Line], _control.Node.Find("Inside/Separators")!.AllBelow<Plate>().Select(p => p.Color).Where(c => c.Alpha > 0));
        Assert.Equal(Tones.Of(Tone.Badge), Items.Last().Find("Badge")!.Get<Plate>()!.Color);
    }

    private IEnumerable<Node> Items => _control.Node.Find("Inside/Items")!.Children;

    /// <summary>The index of the segment with the marker; a fraction while the marker moves.</summary>
    private float Marker
    {
        get
        {
            var marker = _control.Node.Find("Inside/Plate")!; // every control has a marker
            // The marker is as wide as one segment, so its left anchor divided by its width gives
            // the index: with four segments, 0.5 / 0.25 = 2.
            return marker.AnchorMin.X / (marker.AnchorMax.X - marker.AnchorMin.X);
        }
    }

    /// <summary>
    /// Starts without a subscription, so clicks are recorded only after a test has called
    /// Subscribe.
    /// </summary>
    private void Init(int count) => _control.Init(new SegmentedControlsSetupV2(
        [.. Enumerable.Range(0, count).Select(i => (Words)i)], i => _stage.RecordedEvents.Add($"{i}"), 0, subscribed: false));

    private void Tap(int index)
    {
        var item = Items.ElementAt(index);
        _stage.Game.TapAt(item.ToScreen(item.Rect.Middle));
    }
}
