/*
 * Tests the parts that live as long as the app and not just one scene: the main thread dispatcher,
 * the routine manager and singleton components. Actions and routines do their work when the
 * headless game steps a frame, so the tests queue something, step, and then look at what was
 * recorded. The instances are static, so each test has its own game, which is disposed afterwards.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class HostTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_thousand_actions_from_another_thread_run_in_order_in_one_frame()
    {
        var order = new List<int>();
        var worker = new Thread(() =>
        {
            for (int i = 0; i < 1000; i++)
            {
                // The loop variable is shared by all the lambdas, so without this copy they would
                // add whatever value it has when they run.
                int number = i;
                LumenMainThreadDispatcher.EnqueueStatic(() => order.Add(number));
            }
        });
        worker.Start();
        worker.Join();
        LumenMainThreadDispatcher.EnqueueStatic(null);
        // An action queued by a running action still belongs to the same frame, which is why 1000
        // comes last in the expected order.
        LumenMainThreadDispatcher.EnqueueStatic(() => LumenMainThreadDispatcher.EnqueueStatic(() => order.Add(1000)));
        // The worker has finished by now, so an empty list proves that queuing alone runs nothing.
        Assert.Empty(order);

        _game.Step();
        Assert.Equal(Enumerable.Range(0, 1001), order);
    }

    /// <summary>One thread queues actions while it holds a lock that these actions need too.</summary>
    [Fact]
    public void Actions_queued_under_a_lock_do_not_block_the_main_thread()
    {
        const int rounds = 1000;
        var listeners = new object();
        int done = 0;
        var messages = new Thread(() =>
        {
            for (int i = 0; i < rounds; i++)
            {
                lock (listeners)
                {
                    // Queuing happens while this thread holds the lock. If the dispatcher kept its
                    // queue locked while running actions, each thread would wait for the lock of
                    // the other forever.
                    LumenMainThreadDispatcher.EnqueueStatic(() =>
                    {
                        lock (listeners) done++;
                    });
                }
            }
        });
        // The frames run on a thread of their own, so that a deadlock ends in a failed Join with a
        // message and does not hang the test run.
        var main = new Thread(() =>
        {
            while (done < rounds) _game.Step();
        });
        messages.Start();
        main.Start();
        Assert.True(main.Join(TimeSpan.FromSeconds(20)), $"The main thread hangs after {done} of {rounds} messages.");
        messages.Join();
    }

    [Fact]
    public void Only_the_first_dispatcher_stays_and_it_survives_scene_changes()
    {
        var first = new Node("First").Add(new LumenMainThreadDispatcher());
        var second = new Node("Second").Add(new LumenMainThreadDispatcher());
        // The surplus dispatcher is gone at once, without a frame in between.
        Assert.False(second.IsAlive());
        Assert.Same(first, LumenMainThreadDispatcher.Instance);
        Assert.Same(_game.App.Scenes.Persistent.Root, first.Node.Parent);
    }

    [Fact]
    public void Routines_of_the_routine_manager_run_across_scenes_until_they_are_stopped()
    {
        _game.App.Scenes.Add(1, "Next", _ => { });
        var routine = RoutineManager.Instance.StartCor(Count());
        // Starting a routine runs it up to its first yield. The three steps after the scene change
        // then bring the count to 4.
        Assert.Single(_calls);
        _game.App.Scenes.Load(1);
        _game.Step(3);
        Assert.Equal(4, _calls.Count);
        RoutineManager.Instance.StopCor(routine);
        _game.Step();
        Assert.Equal(4, _calls.Count);

        IEnumerator<Wait> Count()
        {
            while (true)
            {
                _calls.Add("step");
                yield return Wait.NextFrame;
            }
        }
    }

    [Fact]
    public void A_routine_manager_created_while_the_app_ends_is_not_used_by_the_next_app()
    {
        // Asks for the manager while the app is being torn down, when the existing one may already
        // be gone. Whatever it gets there must not be left behind for the next app.
        new Node("Lasting", _game.App.Scenes.Persistent.Root).Add(new Ending(() => Assert.NotNull(RoutineManager.Instance)));
        Assert.NotNull(RoutineManager.Instance);
        _game.App.Dispose();
        using var next = new Headless();
        RoutineManager.Instance.StartCor(Step());
        Assert.Single(_calls);

        IEnumerator<Wait> Step()
        {
            _calls.Add("step");
            yield break;
        }
    }

    [Fact]
    public void A_second_singleton_component_is_destroyed_with_its_node()
    {
        // Unlike the routine manager, this singleton is not created on request.
        Assert.Null(OnlyOne.Instance);
        var first = new Node("First").Add(new OnlyOne { IsDontDestroy = true });
        var second = new Node("Second");
        second.Add(new OnlyOne());
        Assert.False(second.IsAlive());
        Assert.Same(first, OnlyOne.Instance);
        // IsDontDestroy moves the node under the persistent root, so it outlives its scene.
        Assert.Same(_game.App.Scenes.Persistent.Root, first.Node.Parent);
        first.Node.DestroyNow();
        Assert.False(OnlyOne.Exists);
    }

    private sealed class OnlyOne : ScriptletSingleton<OnlyOne>;
}
