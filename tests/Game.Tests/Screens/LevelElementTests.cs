/*
 * Tests single elements of the level screen on an ElementStage, without playing a level: the marks
 * of finds and misses, the row of lives and the way of the keyboard focus. Each test puts its
 * elements on the stage's screen, lets time pass in steps and then reads their nodes or the events
 * collected in Heard.
 */
namespace Twinsight.Game.Tests.Screens;

public sealed class LevelElementTests : IDisposable
{
    private readonly ElementStage _stage = new();

    private List<string> Heard => _stage.RecordedEvents;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_ring_around_a_find_stays_and_the_cross_of_a_miss_disappears()
    {
        ClickItem Mark(bool state)
        {
            var mark = ClickItem.Blueprint.Create(_stage.Screen).Get<ClickItem>()!; // the blueprint creates a ClickItem
            mark.Node.Scale = new Vector2(100);
            mark.CreateMark(state, useAnimation: true);
            return mark;
        }
        ClickItem find = Mark(true), miss = Mark(false);
        _stage.Game.StepSeconds(0.25);
        var ring = find.Node.Find("Found")!;
        // The radius is 70. Half of the line and a small margin are added on each side.
        Assert.Equal(2 * 70 + 24 + 2, ring.ToScreen(ring.Rect.Max).X - ring.ToScreen(ring.Rect.Min).X, 0.1f);
        // During this animation the won mark replaces the ring; afterwards the ring must be opaque
        // again and the scale back at 100.
        find.StartWinAnimation(0.5f);
        _stage.Game.StepSeconds(0.4);
        Assert.Equal((0, 255), (find.Node.Find("Found")!.Get<Sprite>()!.Color.Alpha, find.Node.Find("Won")!.Get<Sprite>()!.Color.Alpha));
        // With this step, 0.25 + 0.4 + 1.3 = 1.95 seconds have passed since the marks were made,
        // and the cross still exists. At 2.05 it must be gone.
        _stage.Game.StepSeconds(1.3);
        Assert.False(miss.IsDestroyed);
        _stage.Game.StepSeconds(0.1);
        Assert.True(miss.IsDestroyed);
        Assert.Equal((100f, 255), (find.Node.Scale.X, find.Node.Find("Found")!.Get<Sprite>()!.Color.Alpha));
    }

    [Fact]
    public void A_life_lost_while_the_row_appears_stays_lost()
    {
        var row = LivesPanel.Put(_stage.Screen);
        row.CreateLives(8);
        _stage.Game.StepSeconds(0.2);
        // The row is still appearing after 0.2 seconds. If its animation went on to show all eight
        // lives, the lost one would come back.
        row.SetLives(7);
        _stage.Game.StepSeconds(3);
        Assert.Equal([true, true, true, true, true, true, true, false], row.Node.Children.Select(static life => life.Children[0].Active));
    }

    [Fact]
    public void The_keyboard_can_reach_and_press_every_element()
    {
        // The elements are created in another order than the one expected below. Tab goes by
        // position, so the segments to the right of the gear come before the toggle beneath it.
        Buttons.Round(_stage.Screen, "gear").At(20, 20).Subscribe(Heard.Add, "gear");
        Toggle.Put(_stage.Screen, isOn: false).At(20, 100).Subscribe(_ => Heard.Add("toggle"));
        LevelCell.Put(_stage.Screen).At(20, 200, 150, 150).Button.Subscribe(Heard.Add, "cell");
        HintButtonView.Put(_stage.Screen).At(20, 400).Button.Subscribe(Heard.Add, "hint");
        var segments = Segments.Put(_stage.Screen).At(300, 20);
        segments.Init(new SegmentedControlsSetupV2(["A", "B"], i => Heard.Add($"segment {i}"), 0, subscribed: true));
        var tabs = TabBar.Put(_stage.Screen, (TabBarButtonType.Main, "home", Words.Plain("Main")));
        tabs.SetButtons([TabBarButtonType.Main], TabBarButtonType.Main);
        tabs.Subscribe(t => Heard.Add($"tab {t}"), null);
        _stage.Game.Step();
        for (int i = 0; i < 7; i++)
        {
            _stage.Game.Type(Key.Tab);
            _stage.Game.Type(Key.Enter);
            Assert.True(_stage.Game.App.Input.Focus.IsVisible);
        }
        // The list also receives "click" entries, which say nothing about the order of the
        // elements.
        Heard.RemoveAll(h => h == "click");
        Assert.Equal(["gear", "segment 0", "segment 1", "toggle", "cell", "hint", "tab Main"], Heard);
    }
}
