using System.Collections.Concurrent;

namespace Twinsight.Engine;

/// <summary>Does slow work beside the main thread; what it finds goes back through <see cref="MainThread"/>.</summary>
public sealed class Workers
{
    private readonly bool _atOnce;
    private readonly CancellationTokenSource _stop = new();
    private readonly CountdownEvent _running = new(1);
    private int _alone;

    internal Workers(bool atOnce) => _atOnce = atOnce;

    /// <summary>Cancelled when the program ends, which waits for its workers: whoever works for longer than a moment looks at it.</summary>
    public CancellationToken Stop => _stop.Token;

    /// <summary>Whether anything is being done now, also what nobody waits for.</summary>
    public bool IsBusy => _running.CurrentCount > 1 || Volatile.Read(ref _alone) > 0;

    public void Run(Action work)
    {
        if (_atOnce || !_running.TryAddCount())
        {
            Do(work);
            return;
        }
        Task.Run(() =>
        {
            Do(work);
            _running.Signal();
        });
    }

    /// <summary>Does work for somebody who awaits its result. What it throws comes to him too.</summary>
    public Task<T> Ask<T>(Func<T> work)
    {
        var end = new TaskCompletionSource<T>();
        Run(() =>
        {
            try
            {
                end.SetResult(work());
            }
            catch (Exception e)
            {
                end.SetException(e);
            }
        });
        return end.Task;
    }

    /// <summary>Does several things at the same time, and comes back when all are done.</summary>
    public void DoAll(List<Action> work)
    {
        if (_atOnce || work.Count < 2) work.ForEach(Do);
        else Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), Do);
    }

    /// <summary>Does work that takes minutes and that nobody waits for, on a thread of its own which gives way to all others.</summary>
    /// <remarks>It looks at <see cref="Stop"/> or at a token of its own; the program does not wait for it at its end.</remarks>
    public Thread RunAlone(string name, Action work)
    {
        Interlocked.Increment(ref _alone);
        var thread = new Thread(() =>
        {
            Do(work);
            Interlocked.Decrement(ref _alone);
        }) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = name };
        thread.Start();
        return thread;
    }

    /// <summary>Holds up the thread until another program may have let go of something. Work that is done at once never waits.</summary>
    public void Wait(double seconds)
    {
        if (!_atOnce) Thread.Sleep(TimeSpan.FromSeconds(seconds));
    }

    /// <summary>Waits until nothing runs any more; a worker that hangs is left behind after a few seconds.</summary>
    internal void End()
    {
        _stop.Cancel();
        _running.Signal();
        if (!_running.Wait(TimeSpan.FromSeconds(5))) Log.Warn("Some work beside the main thread does not end; the program goes without it.");
    }

    private static void Do(Action work)
    {
        try
        {
            work();
        }
        catch (OperationCanceledException)
        {
            // Nobody waits for the result any more.
        }
        catch (Exception e)
        {
            Log.Error("Work beside the main thread failed and ends here.", e);
        }
    }
}
