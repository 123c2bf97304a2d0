/*
 * Checks delayed tasks and two object pools, whose copies are nodes with a marker component. A
 * pool hands out copies that were returned to it and creates new ones from a template when none is
 * left; the extended pool also keeps a list of the copies in use. Tests compare references to tell
 * a reused copy from a new one. They also cover copies that come back with calls still waiting or
 * are destroyed outside the pool.
 */
namespace Twinsight.Extras.Tests;

public sealed class PoolTests : IDisposable
{
    private readonly Headless _game = new();
    private readonly List<string> _calls = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Delayed_tasks_run_on_time_and_tasks_added_by_them_wait_for_the_next_frame()
    {
        RoutineExecuter.Execute(() =>
        {
            _calls.Add("soon");
            // The delay is shorter than a frame, but a task added while tasks are running must
            // still wait for the next frame.
            RoutineExecuter.Execute(() => _calls.Add("after that"), 0.001f);
        });
        RoutineExecuter.Execute(() => _calls.Add("half a second"), 0.5f);
        RoutineExecuter.ExecuteOnNextFrame(() => _calls.Add("end of frame"));
        Assert.Empty(_calls);
        _game.Step();
        Assert.Equal(["soon", "end of frame"], _calls);
        _game.Step();
        Assert.Equal("after that", _calls[^1]);
        // Together with the two steps this stays below half a second; the next 0.1 goes past it.
        _game.StepSeconds(0.4);
        Assert.Equal(3, _calls.Count);
        _game.StepSeconds(0.1);
        Assert.Equal("half a second", _calls[^1]);
    }

    [Fact]
    public void A_pool_reuses_returned_copies_before_creating_new_ones()
    {
        var template = new Template("Copy", node => node.Add(new Mark()));
        var parent = new Node("Parent");
        var child = new Node("Child", parent).Add(new Mark());
        // Existing children of the parent are taken into the pool and switched off, which is why
        // the first request returns this child.
        var pool = new ZentPool<Mark>(template, parent, cacheInChildren: true);
        Assert.False(child.Node.Active);
        Assert.Same(child, pool.GetObject("Taken", isActivate: true));
        Assert.Equal((true, "Taken"), (child.Node.Active, child.Node.Name));
        var made = pool.GetObject(isActivate: true);
        Assert.Same(parent, made.Node.Parent);

        // Returned twice, it may be stored only once; otherwise two users would get the same copy.
        pool.ReturnToPool([child, child]);
        Assert.Same(child, pool.GetObject(isActivate: false));
        Assert.NotSame(child, pool.GetObject(isActivate: false));
    }

    [Fact]
    public void The_extended_pool_can_take_back_all_but_the_first_copies()
    {
        var pool = new ZentPoolExtended<Mark>(new Template("Copy", node => node.Add(new Mark())), new Node("Parent"), true, true);
        var copies = Enumerable.Range(0, 5).Select(_ => pool.GetObject(isActivate: true)).ToList();
        // The number says how many stay in use: copies 0 and 1 remain, and 2 to 4 are switched
        // off.
        pool.ReturnToPool(2);
        Assert.Equal(copies[..2], pool.Active);
        Assert.Equal([true, true, false, false, false], copies.Select(c => c.Node.Active));
        // Index 1 is in use, so that copy is returned again. Index 2 is past the end of the active
        // list, so the next idle copy is taken.
        Assert.Same(copies[1], pool.GetObject(true, index: 1));
        Assert.Same(copies[2], pool.GetObject(true, index: 2));
        // Passes the pool its own list of active copies, which has to be emptied by the same call.
        pool.ReturnToPool(pool.Active);
        Assert.Empty(pool.Active);
    }

    [Fact]
    public void A_reused_copy_no_longer_runs_its_old_delayed_calls()
    {
        var pool = new ZentPool<Mark>(new Template("Copy", node => node.Add(new Mark())), null, cacheInChildren: false);
        var copy = pool.GetObject(isActivate: true);
        copy.Invoke(() => _calls.Add("old life"), 0.1f);
        // Returning the copy must cancel its waiting call. Otherwise the old call would still run
        // after the copy has been handed out again.
        pool.ReturnToPool(copy);
        Assert.Same(copy, pool.GetObject(isActivate: true));
        copy.Invoke(() => _calls.Add("new life"), 0.1f);
        _game.StepSeconds(0.2);
        Assert.Equal(["new life"], _calls);
    }

    [Fact]
    public void Pools_skip_copies_that_were_destroyed_with_their_scene()
    {
        var template = new Template("Copy", node => node.Add(new Mark()));
        var pool = new ZentPool<Mark>(template, null, cacheInChildren: false);
        var extended = new ZentPoolExtended<Mark>(template, null, cacheInChildren: false, dontDisable: false);
        Mark idle = pool.GetObject(true), extendedIdle = extended.GetObject(true), inUse = extended.GetObject(true);
        pool.ReturnToPool(idle);
        extended.ReturnToPool(extendedIdle);
        // Destroys idle copies as well as one still in use, without telling the pools.
        foreach (var copy in new[] { idle, extendedIdle, inUse }) copy.Node.DestroyNow();
        Assert.True(pool.GetObject(true).IsAlive());
        // Index 0 belonged to the destroyed copy. It must be dropped from the active list and
        // replaced, so that one living copy remains there.
        Assert.True(extended.GetObject(true, index: 0).IsAlive());
        Assert.Single(extended.Active);
    }

    private sealed class Mark : Component;
}
