/*
 * Runs a countdown on a ring in simulated time and checks which whole seconds it reports and when
 * it stops.
 */
namespace Twinsight.Extras.Tests;

public sealed class ProgressBarTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_countdown_shows_whole_seconds_and_accepts_only_a_later_end()
    {
        var ring = RoundedProgressBar.Put(_stage.Screen, 96);
        var countdown = ring.Node.Add(new ProgressBarAnimation(ring));
        countdown.OnCurrentSeconds += s => _stage.RecordedEvents.Add($"{s}");
        countdown.Play(4, 1);
        countdown.UpdateMaximumValue(3);
        _stage.Game.StepSeconds(1.5);
        // Counting starts at 1, so after 1.5 seconds it stands at 2.5 and only the 2 has been
        // reported.
        Assert.Equal(["2"], _stage.RecordedEvents);
        countdown.UpdateMaximumValue(5);
        _stage.Game.StepSeconds(5);
        Assert.Equal(["2", "3", "4", "5"], _stage.RecordedEvents);
        Assert.False(countdown.IsPlay);
    }
}
