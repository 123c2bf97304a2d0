/*
 * Checks the game clock, routines, work posted to the main thread, one-time events and worker
 * threads. The tests run a game without a screen and advance it by hand, so time passes and
 * waiting code continues only in the calls that step the game. Most tests therefore start
 * something, step a known number of frames and compare a log or counter with the expected order. A
 * game that is set to be slow treats its frames as full, which spreads the work over several of
 * them.
 */
namespace Twinsight.Engine.Tests.Time;

public sealed class TimeTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void After_a_journey_an_open_game_has_the_time_of_the_new_place()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "On Windows, a test can't change the time zone.");
        var clock = _game.App.Clock;
        // This holds only if the process starts in UTC, the zone that is also set at the end.
        Assert.Equal(clock.UtcNow, clock.LocalNow);
        try
        {
            Environment.SetEnvironmentVariable("TZ", "Asia/Tokyo");
            _game.StayInBackground(60);
            Assert.Equal(clock.UtcNow.AddHours(9), clock.LocalNow);
        }
        finally
        {
            // The variable applies to the whole process, and .NET caches the local time zone.
            // Without both steps, later tests would run in Tokyo time.
            Environment.SetEnvironmentVariable("TZ", "UTC");
            TimeZoneInfo.ClearCachedData();
        }
    }

    [Fact]
    public void A_routine_continues_after_each_wait()
    {
        var log = new List<string>();
        var owner = new Node("Owner").Add(new Idle());
        var routine = owner.Run(Steps());
        // The routine runs up to its first wait inside the call that starts it, before any frame.
        Assert.Equal(["begun"], log);
        _game.Step();
        Assert.Equal("next frame", log[^1]);
        _game.Step(3);
        Assert.Equal("3 frames", log[^1]);
        // The scale changes while the wait is already running. Half a game second now takes a
        // whole real one: with 60 steps per second, 30 steps give 0.25 and 60 give 0.5.
        _game.App.Clock.Scale = 0.5f;
        _game.Step(30);
        Assert.Equal("3 frames", log[^1]);
        _game.Step(30);
        Assert.Equal("half a game second", log[^1]);
        Assert.False(routine.IsOver);
        owner.Node.DestroyNow();
        _game.Step(2);
        Assert.True(routine.IsOver);
        Assert.Equal("half a game second", log[^1]);

        IEnumerator<Wait> Steps()
        {
            log.Add("begun");
            yield return Wait.NextFrame;
            log.Add("next frame");
            yield return Wait.Frames(3);
            log.Add("3 frames");
            yield return Wait.Seconds(0.5);
            log.Add("half a game second");
            // This condition stays false, so only the destruction of the owner can end the
            // routine.
            yield return Wait.Until(() => false);
        }
    }

    [Fact]
    public void An_exception_in_a_wait_condition_ends_only_its_own_routine()
    {
        int steps = 0;
        var failing = _game.App.Routines.Run(Fail());
        _game.App.Routines.Run(Count());
        _game.Step(3);
        Assert.True(failing.IsOver);
        // The counter goes up when the routine resumes and not at its start, so three frames make
        // 3, the frame of the exception included.
        Assert.Equal(3, steps);

        static IEnumerator<Wait> Fail()
        {
            yield return Wait.Until(() => throw new InvalidOperationException("on purpose"));
        }

        IEnumerator<Wait> Count()
        {
            for (; ; steps++) yield return Wait.NextFrame;
        }
    }

    [Fact]
    public void A_routine_ends_when_its_node_is_disabled_but_finishes_its_current_step()
    {
        var log = new List<string>();
        var owner = new Node("Owner").Add(new Idle());
        owner.Run(Steps());
        _game.Step();
        // Disabling the node doesn't interrupt the running step: it goes on to its next wait,
        // where the routine is ended and its finally block runs. Enabling the node again in the
        // same step doesn't save it.
        Assert.Equal(["off", "on again", "cleaned up"], log);
        _game.Step(2);
        Assert.Equal(3, log.Count);

        IEnumerator<Wait> Steps()
        {
            try
            {
                yield return Wait.NextFrame;
                log.Add("off");
                owner.Node.Active = false;
                owner.Node.Active = true;
                log.Add("on again");
                yield return Wait.NextFrame;
                log.Add("another step");
            }
            finally
            {
                log.Add("cleaned up");
            }
        }
    }

    [Fact]
    public async Task A_delay_continues_on_the_main_thread_in_game_time()
    {
        int thread = 0;
        async Task Wait()
        {
            await _game.App.Clock.Delay(0.1);
            thread = Environment.CurrentManagedThreadId;
        }
        // The task isn't awaited yet, because this very thread has to step the game; waiting here
        // would never end.
        var task = Wait();
        _game.Step(5);
        Assert.False(task.IsCompleted);
        // 0.1 seconds are about six steps at 60 per second, so the task is open after five and
        // done after seven.
        _game.Step(2);
        Assert.True(task.IsCompleted);
        Assert.Equal(Environment.CurrentManagedThreadId, thread);
        await task;
    }

    [Fact]
    public void Actions_posted_from_another_thread_run_in_order_in_one_frame()
    {
        var seen = new List<int>();
        // Each action needs its own copy of the number. All closures share the loop variable and
        // would add 1000, its final value.
        var worker = new Thread(() => { for (int i = 0; i < 1000; i++) { int n = i; _game.App.MainThread.Post(() => seen.Add(n)); } });
        worker.Start();
        worker.Join();
        _game.Step();
        Assert.Equal(Enumerable.Range(0, 1000), seen);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void Long_work_continues_in_the_next_frame_when_the_current_one_is_full(bool isSlow, int frames)
    {
        _game.IsSlow = isSlow;
        var seen = new List<string>();
        foreach (string name in new[] { "a", "b", "c" }) _game.App.MainThread.Post(() => seen.Add(name));
        _game.Step(frames);
        Assert.Equal(["a", "b", "c"], seen);
        var routine = _game.App.Routines.Run(Steps());
        // In a fast game the wait lets the routine pass at once, so it is over when the call
        // returns. In a slow one, "e" has to wait for a later frame.
        Assert.Equal(isSlow, !routine.IsOver);
        _game.Step(10);
        Assert.Equal(["a", "b", "c", "d", "e"], seen);

        IEnumerator<Wait> Steps()
        {
            seen.Add("d");
            yield return Wait.IfFrameIsFull;
            seen.Add("e");
        }
    }

    [Fact]
    public void Callbacks_of_a_moment_run_in_the_order_in_which_they_were_added()
    {
        _game.IsSlow = true;
        var (moment, seen) = (new OneTimeEvent(), new List<string>());
        moment.Then(() =>
        {
            seen.Add("a");
            // Added while "a" runs, this one goes behind "b", which was already in the list.
            moment.Then(() => seen.Add("c"));
            throw new InvalidOperationException("The others go on.");
        });
        moment.Then(() => seen.Add("b"));
        moment.Raise();
        // The event has been raised, but "b" and "c" are still pending in the slow game, so "d"
        // must queue behind them instead of running at once.
        moment.Then(() => seen.Add("d"));
        Assert.Equal(["a"], seen);
        _game.Step(50);
        Assert.Equal(["a", "b", "c", "d"], seen);
        moment.Then(() => seen.Add("e"));
        // With nothing left in the queue, a late callback runs immediately.
        Assert.Equal("e", seen[^1]);
    }

    [Fact]
    public void An_async_method_that_yields_lets_the_frame_end()
    {
        int turns = 0;
        // With this context, the code after each yield is posted to the game's main thread and not
        // to the thread pool.
        SynchronizationContext.SetSynchronizationContext(_game.App.MainThread);
        _ = TakeTurns();
        _game.Step();
        // The first turn runs in the call itself and a frame adds at most one. If a frame also ran
        // what is posted during it, all 1000 turns would happen here.
        Assert.InRange(turns, 1, 2);
        _game.Step(3);
        Assert.InRange(turns, 4, 5);

        async Task TakeTurns()
        {
            while (turns < 1000)
            {
                turns++;
                await Task.Yield();
            }
        }
    }

    /// <summary>
    /// Has no hooks; it only gives a routine an owner on a node.
    /// </summary>
    private sealed class Idle : Component;

    [Fact]
    public void Workers_are_busy_until_the_last_task_has_ended()
    {
        using var end = new ManualResetEventSlim();
        var workers = _game.App.Workers;
        Assert.False(workers.IsBusy);
        // A task that fails must also count as ended, or the workers would stay busy for ever.
        var first = workers.RunOnOwnThread("First", static () => throw new InvalidOperationException("It fails."));
        var second = workers.RunOnOwnThread("Second", end.Wait);
        first.Join();
        Assert.True(workers.IsBusy);
        end.Set();
        second.Join();
        Assert.False(workers.IsBusy);
    }
}
