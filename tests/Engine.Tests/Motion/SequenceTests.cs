/*
 * Checks when the steps of a sequence run, how it loops, and what stopping it from its own
 * callback does. Each test builds a sequence, moves a headless game forward at 60 frames per
 * second, and compares the node's values or the log. Step and Note put frame numbers in the log,
 * so a time in seconds is checked as a frame.
 */
namespace Twinsight.Engine.Tests.Motion;

public sealed class SequenceTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly Node _node = new("Node");
    private readonly List<string> _log = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Steps_of_a_sequence_run_at_their_times()
    {
        var sequence = new Sequence()
            .Append(Step("a", 0.2))
            .Join(Step("b", 0.4))
            .Call(() => Note("call"))
            .Interval(0.1)
            .Append(Step("c", 0.1).After(0.1))
            .Insert(0.3, Step("d", 0.1));
        sequence.After(0.5).OnEnd(() => Note("end"));
        Assert.Equal(0.7, sequence.Length, 6);

        // The sequence's own delay puts its start at frame 30. c starts 0.4 + 0.1 + 0.1 = 0.6
        // seconds later, in frame 30 + 36 = 66. In frame 54, d ends before the call: it was added
        // later but starts earlier.
        _game.StepSeconds(2);
        Assert.Equal(
            ["a+ 30", "b+ 30", "a- 42", "d+ 48", "b- 54", "d- 54", "call 54", "c+ 66", "c- 72", "end 72"], _log);
    }

    [Fact]
    public void A_later_tween_starts_at_the_end_of_the_earlier_one_even_within_one_long_frame()
    {
        new Sequence().Append(_node.ScaleTo(1.55f, 0.1)).Append(_node.ScaleTo(1.46f, 0.1)).Complete();
        Assert.Equal(1.46f, _node.Scale.X);

        // The second tween must read its start value, 10, when its turn comes. After 0.25 of its
        // 0.5 seconds it is then at 5.
        var sequence = new Sequence().Append(_node.OffsetXTo(10, 0.5)).Append(_node.OffsetXTo(0, 0.5).Ease(Easing.Linear));
        _game.StepSeconds(0.75);
        Assert.Equal(5, _node.Offset.X, 0.01f);
        sequence.Complete();
        Assert.Equal(0, _node.Offset.X);
    }

    [Theory]
    [InlineData(LoopKind.Restart, "5 10 10 5 10 10 10")]
    [InlineData(LoopKind.ThereAndBack, "5 10 10 10 10 5 0")]
    [InlineData(LoopKind.AddUp, "5 10 10 15 20 20 20")]
    public void A_sequence_repeats_in_the_chosen_way(LoopKind kind, string places)
    {
        // One pass lasts 2 seconds. At 2.5 seconds ThereAndBack still shows 10, because the way
        // back begins with the interval.
        new Sequence().Call(() => _log.Add("call")).Append(_node.OffsetBy(new(10, 0), 1).Ease(Easing.Linear)).Interval(1)
            .Loop(kind, 2).OnEnd(() => _log.Add("end"));
        var seen = new List<int>();
        foreach (double seconds in new[] { 0.5, 0.5, 0.5, 1, 0.5, 0.5, 0.5 })
        {
            _game.StepSeconds(seconds);
            seen.Add((int)MathF.Round(_node.Offset.X));
        }
        Assert.Equal(places, string.Join(' ', seen));
        Assert.Equal(["call", "call", "end"], _log);
    }

    [Fact]
    public void A_callback_can_stop_its_own_sequence_at_once()
    {
        Sequence? sequence = null;
        // The second call and the tween of zero length are due at the same moment as the stop, and
        // must not run.
        sequence = new Sequence().Call(() => sequence?.Stop()).Call(() => _log.Add("call")).Append(_node.ScaleTo(9, 0));
        sequence.OnEnd(() => _log.Add("end"));
        _game.Step(2);
        Assert.Empty(_log);
        Assert.Equal(1, _node.Scale.X);
    }

    [Fact]
    public void A_sequence_refuses_an_endless_tween()
    {
        var endless = _node.ScaleTo(2, 1).Loop();
        Assert.Throws<ArgumentException>(() => new Sequence().Append(endless));
    }

    private Tween Step(string name, double seconds) =>
        Tween.Value(0, 1, seconds, _ => { }).OnStart(() => Note(name + "+")).OnEnd(() => Note(name + "-"));

    private void Note(string what) => _log.Add($"{what} {_game.App.Clock.Frame}");
}
