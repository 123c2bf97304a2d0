/*
 * Checks how FramePacer turns uneven wake-up times into steps and waits, and how FrameTimes
 * summarises durations. The tests pass in the time themselves, in seconds, so no real clock or
 * sleep takes part. Begin starts a frame and returns how far the game advances; the waiting
 * methods then answer for that same frame.
 */
namespace Twinsight.Engine.Tests.Window;

public sealed class FramePacerTests
{
    private const double Frame = 1.0 / 60;

    /// <summary>The loop may wake up to 3 ms late. Movement must still be even, and the clock must not fall behind.</summary>
    [Fact]
    public void Frames_that_start_late_still_advance_by_even_steps()
    {
        var pacer = new FramePacer();
        var chance = new Random(1);
        double counted = 0, first = 0, now = 0;
        for (int i = 0; i < 600; i++)
        {
            // The screen is slightly slower than 60 frames per second.
            now = i * Frame * 1.002 + chance.NextDouble() * 0.003;
            if (i == 0) first = now;
            double passed = pacer.Begin(now, Frame);
            Assert.InRange(passed, Frame - 0.0005, Frame + 0.0005);
            // The first result is left out because no earlier frame exists to measure it from; the
            // sum must match now - first.
            if (i > 0) counted += passed;
        }
        Assert.Equal(now - first, counted, 0.005);
    }

    [Fact]
    public void A_hitch_counts_in_full_and_a_pause_does_not_count()
    {
        var pacer = new FramePacer();
        pacer.Begin(0, Frame);
        Assert.Equal(0.5, pacer.Begin(0.5, Frame), 0.01);
        // Without Restart the next frame would count the 300 seconds; after it, the step is one
        // plain frame.
        pacer.Restart();
        Assert.Equal(Frame, pacer.Begin(300, Frame), 1e-9);
    }

    [Fact]
    public void The_loop_waits_for_the_rest_of_a_frame_unless_the_screen_has_already_waited()
    {
        var pacer = new FramePacer();
        pacer.Begin(0, Frame);
        Assert.Equal(Frame - 0.004, pacer.GetSecondsToWait(0.004, Frame, shown: true), 1e-9);
        // Only 1 ms is left here, and the pacer answers 0 instead of waiting for it.
        Assert.Equal(0, pacer.GetSecondsToWait(Frame - 0.001, Frame, shown: true));
        pacer.Begin(Frame - 0.001, Frame);
        Assert.Equal(Frame, pacer.GetSecondsToWait(Frame - 0.001, Frame, shown: false), 1e-9);
    }

    [Fact]
    public void An_idle_game_runs_at_half_the_frame_rate_and_loses_no_time()
    {
        var pacer = new FramePacer();
        pacer.Begin(0, Frame);
        double now = 0, counted = 0;
        int frames = 0;
        for (; now < 1; frames++)
        {
            // The 1 ms stands for the work of a frame, and the pacer adds the wait.
            now += 0.001;
            now += pacer.GetSecondsToWaitWhenIdle(now, Frame);
            counted += pacer.Begin(now, Frame);
        }
        Assert.InRange(frames, 29, 31);
        Assert.Equal(now, counted, 0.005);
    }

    [Fact]
    public void Frame_times_are_summarised()
    {
        var times = new FrameTimes(100);
        // Adds 100 ms down to 1 ms, so the summary has to sort. The extra 9 seconds come when it
        // is full and must not change the count or the figures.
        for (int i = 100; i > 0; i--) times.Add(i / 1000.0);
        times.Add(9);
        Assert.True(times.IsFull);
        Assert.Equal("100 frames: median 50.00 ms, 99th percentile 99.00 ms", times.ToString());
    }
}
