/*
 * Checks that tweens reach their targets, and how delays, loops, pausing, stopping and waiting
 * affect them. Each test starts tweens on a node at (10, 20), steps a headless game by a known
 * time, and compares the node's values with ones worked out by hand. Tweens run only while the
 * game steps, so between two steps a value changes only through a direct call such as Complete or
 * From. Callbacks write to a log that shows whether and how often they ran.
 */
namespace Twinsight.Engine.Tests.Motion;

public sealed class TweenTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly Node _node = new("Node") { Offset = new(10, 20) };
    private readonly List<string> _log = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_kind_of_tween_ends_exactly_at_its_target()
    {
        var camera = new Node("Camera").Add(new Camera());
        var color = new Node("Color").Add(new PlainColor());
        var group = _node.Add(new Group());
        // The parent is moved and scaled so that the child's position differs from its offset; a
        // tween that mixed up the two would miss the target.
        var parent = new Node("Parent") { Offset = new(7, 3), Scale = new(2, 2) };
        var child = new Node("Child", parent);
        // These two easings overshoot on the way, so the exact comparisons below also prove that
        // the last frame sets the target itself.
        _node.OffsetTo(new(0.1f, 0.7f), 0.25).Ease(Easing.OutBack);
        _node.ScaleTo(1.3f, 0.25).Ease(Easing.OutElastic);
        _node.SizeTo(new(33, 44), 0.25);
        // From 350 to 10 the short way is 20 degrees, through 360. Halfway in time the angle must
        // therefore lie within 10 degrees of a full turn, and at the end it must read 10, not 370.
        _node.Rotation = 350;
        _node.RotationTo(10, 0.25);
        child.PositionTo(new(100, 50), 0.25);
        camera.SizeTo(2.5f, 0.25);
        color.ColorTo(new(1, 2, 3, 4), 0.25);
        group.AlphaTo(0.4f, 0.25);
        var bar = new Node("Bar").Add(new Image());
        bar.FillTo(0.25f, 0.25);
        var area = new Node("Area") { Size = new(100, 100) }.Add(new ScrollArea());
        area.Content.Size = new(100, 500);
        area.PositionTo(new(0, 0.25f), 0.25);
        float free = 0;
        Tween.Value(3, 9, 0.25, v => free = v);

        _game.StepSeconds(0.125);
        Assert.InRange(MathF.IEEERemainder(_node.Rotation, 360), -10, 10);
        _game.StepSeconds(0.125);

        Assert.Equal(new Vector2(0.1f, 0.7f), _node.Offset);
        Assert.Equal(new Vector2(1.3f), _node.Scale);
        Assert.Equal(new Vector2(33, 44), _node.Size);
        Assert.Equal(10, _node.Rotation);
        Assert.Equal(new Vector2(100, 50), child.Position);
        Assert.Equal(2.5f, camera.Size);
        Assert.Equal(new SKColor(1, 2, 3, 4), color.Color);
        Assert.Equal(0.4f, group.Alpha);
        Assert.Equal(0.25f, bar.Fill);
        // The content can scroll by 500 - 100 = 400. Position 0.25 gives 300 = 400 * (1 - 0.25),
        // so the position counts from the far end.
        Assert.Equal(300, area.Scrolled.Y, 0.01f);
        Assert.Equal(9, free);
    }

    [Fact]
    public void The_default_easing_is_out_quad_and_the_start_value_is_read_after_the_delay()
    {
        _node.OffsetXTo(110, 1).After(0.5);
        _game.StepSeconds(0.25);
        _node.Offset = new(50, 20);
        _game.StepSeconds(0.75);
        // The tween has run for 0.5 of its 1 second, where out quad gives 1 - 0.5 * 0.5 = 0.75.
        // Had it read its start before the delay, X would be 10 + 100 * 0.75 = 85 instead of 95.
        Assert.Equal(50 + 60 * 0.75f, _node.Offset.X, 0.01f);
        Assert.Equal(20, _node.Offset.Y);
    }

    [Fact]
    public void An_explicit_start_value_applies_at_once_even_with_a_delay()
    {
        _node.ScaleTo(1, 0.5).From(Vector2.Zero).After(1);
        Assert.Equal(Vector2.Zero, _node.Scale);
        _game.StepSeconds(1.5);
        Assert.Equal(Vector2.One, _node.Scale);
    }

    [Fact]
    public void Relative_tweens_on_one_node_add_up()
    {
        _node.OffsetBy(new(100, 0), 1).Ease(Easing.Linear);
        _node.OffsetBy(new(0, 30), 0.25).Loop(LoopKind.ThereAndBack, 4);
        _node.PunchOffset(new(8, 0), 0.5);
        // The punch is over after 0.5 seconds and must leave nothing behind: X is 10 + 50. At 0.75
        // seconds the looping tween ends its third run, up again, so Y is 20 + 30. After the
        // fourth run Y is back at 20.
        _game.StepSeconds(0.5);
        Assert.Equal(60, _node.Offset.X, 0.01f);
        _game.StepSeconds(0.25);
        Assert.Equal(50, _node.Offset.Y, 0.01f);
        _game.StepSeconds(0.25);
        Assert.Equal(110, _node.Offset.X, 0.001f);
        Assert.Equal(20, _node.Offset.Y, 0.001f);
    }

    [Theory]
    [InlineData(LoopKind.Restart, 2, 0.75, 50, 100)]
    [InlineData(LoopKind.ThereAndBack, 2, 0.9, 20, 0)]
    [InlineData(LoopKind.ThereAndBack, 3, 1.25, 50, 100)]
    [InlineData(LoopKind.AddUp, 3, 1.25, 250, 300)]
    public void A_tween_repeats_in_the_chosen_way(LoopKind kind, int runs, double between, float then, float last)
    {
        _node.Offset = Vector2.Zero;
        var tween = _node.OffsetXTo(100, 0.5).Ease(Easing.Linear).Loop(kind, runs).OnEnd(() => _log.Add("end"));
        // This endless turn makes two rounds in each run of the other tween. The angle keeps
        // adding up and is not wrapped: after 2 runs it is -1440.
        var turn = _node.RotationBy(-360, 0.25).Ease(Easing.Linear).Loop(LoopKind.AddUp);
        StepExactly(between);
        Assert.Equal(then, _node.Offset.X, 0.01f);
        StepExactly(0.5 * runs - between);
        Assert.Equal(last, _node.Offset.X);
        Assert.Equal(["end"], _log);
        Assert.False(tween.IsActive);
        Assert.True(turn.IsActive);
        Assert.Equal(-720 * runs, _node.Rotation, 0.1f);
    }

    [Fact]
    public void A_tween_can_be_paused_resumed_completed_and_stopped()
    {
        var tween = _node.OffsetXTo(110, 1).Ease(Easing.Linear).OnEnd(() => _log.Add("end"));
        _game.StepSeconds(0.5);
        tween.Pause();
        Assert.True(tween is { IsActive: true, IsPlaying: false });
        _game.StepSeconds(2);
        Assert.Equal(60, _node.Offset.X, 0.01f);

        // No frame passes between Complete and the checks, so it must set the target and call
        // OnEnd by itself.
        tween.Resume();
        tween.Complete();
        Assert.Equal(110, _node.Offset.X);
        Assert.Equal(["end"], _log);
        Assert.False(tween.IsActive);

        var back = _node.OffsetXTo(10, 1).Ease(Easing.Linear).Named("back");
        _game.StepSeconds(0.5);
        _game.App.Tweens.Stop("other");
        Assert.True(back.IsPlaying);
        _game.App.Tweens.Stop("back");
        _game.StepSeconds(1);
        Assert.Equal(60, _node.Offset.X, 0.01f);
    }

    [Fact]
    public void A_tween_stops_silently_when_its_target_is_destroyed()
    {
        var lines = new List<string>();
        void Listen(LogLevel level, string text) => lines.Add(text);
        Log.Written += Listen;
        var tween = _node.OffsetXTo(110, 1).OnEnd(() => _log.Add("end"));
        var sequence = new Sequence(_node).Call(0.5, () => _log.Add("call"));
        _node.DestroyNow();
        _game.StepSeconds(2);
        // The listener is removed before the first assertion, so that a failed one cannot leave it
        // attached.
        Log.Written -= Listen;
        Assert.False(tween.IsActive || sequence.IsActive);
        Assert.Empty(_log);
        Assert.Empty(lines);
    }

    [Fact]
    public void Tweens_in_real_time_run_while_the_game_clock_is_stopped()
    {
        _game.App.Clock.Scale = 0;
        _node.OffsetXTo(110, 0.5).InRealTime();
        _node.OffsetYTo(110, 0.5);
        _game.StepSeconds(0.5);
        Assert.Equal(new Vector2(110, 20), _node.Offset);
    }

    [Fact]
    public void A_routine_can_wait_for_a_tween()
    {
        var stopped = _node.OffsetXTo(1, 9);
        _game.App.Routines.Run(Steps());
        _game.StepSeconds(0.4);
        Assert.Empty(_log);
        _game.StepSeconds(0.1);
        Assert.Equal(["waited"], _log);
        // The second wait is for a tween of 9 seconds. Stopping it must end the wait too, or the
        // routine would hang on a tween that never reaches its end.
        stopped.Stop();
        _game.Step();
        Assert.Equal(["waited", "stopped"], _log);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(_node.SizeTo(Vector2.One, 0.5));
            _log.Add("waited");
            yield return Wait.For(stopped);
            _log.Add("stopped");
        }
    }

    [Fact]
    public void A_curved_path_passes_through_its_points_at_constant_speed()
    {
        var path = new CurvedPath(new(0, 0), new(10, 0), new(10, 30), new(-20, 30));
        // The path is sampled at 300 equal parts. Constant speed means that neighbours lie about
        // one step apart, here within 15%. If the curve passes through (10, 30), some sample must
        // lie within a step of it.
        float step = path.Length / 300, closest = 100;
        for (int i = 1; i <= 300; i++)
        {
            Assert.InRange(Vector2.Distance(path.At((i - 1) / 300f), path.At(i / 300f)), step * 0.85f, step * 1.15f);
            closest = Math.Min(closest, Vector2.Distance(path.At(i / 300f), new(10, 30)));
        }
        Assert.InRange(closest, 0, step);
        _node.PositionAlong(path, 0.5);
        _game.StepSeconds(0.5);
        Assert.Equal(new Vector2(-20, 30), _node.Position);
    }

    [Fact]
    public void Running_tweens_allocate_nothing()
    {
        for (int i = 0; i < 100; i++)
        {
            _node.OffsetBy(new(i, 1), 0.3).Loop(LoopKind.ThereAndBack);
            new Sequence().Append(_node.ScaleTo(i, 0.2)).Join(_node.RotationTo(i, 0.1)).Loop();
        }
        // The sequences last 12 frames and the offsets 18, so within these 60 frames each has
        // looped at least once. What is allocated only on first use is then no longer counted.
        _game.Step(60);
        long before = GC.GetAllocatedBytesForCurrentThread();
        _game.Step(120);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Rounds to whole frames, because a difference such as 1 - 0.9 is slightly less than 0.1 and
    /// would lose a frame if it were cut off: 5.99… must become 6.
    /// </summary>
    private void StepExactly(double seconds) => _game.Step((int)Math.Round(seconds * 60));
}
