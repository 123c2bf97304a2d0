using System.Collections.Concurrent;

namespace Twinsight.Engine;

/// <summary>Runs slow tasks on background threads. Use <see cref="MainThread"/> to return their results.</summary>
public sealed class Workers
{
    private readonly bool _atOnce;
    private readonly CancellationTokenSource _stop = new();
    private readonly CountdownEvent _running = new(1);
    private readonly BlockingCollection<Action> _urgent = [];
    private bool _hasUrgentThread;
    private int _ownThreads;

    internal Workers(bool atOnce) => _atOnce = atOnce;

    /// <summary>Cancelled when the program ends. Since the program waits for running tasks, long ones have to check this token.</summary>
    public CancellationToken Stop => _stop.Token;

    /// <summary>Whether any background task is running, except urgent ones.</summary>
    public bool IsBusy => _running.CurrentCount > 1 || Volatile.Read(ref _ownThreads) > 0;

    public void Run(Action work)
    {
        if (_atOnce || !_running.TryAddCount())
        {
            RunAndLog(work);
            return;
        }
        Task.Run(() =>
        {
            RunAndLog(work);
            _running.Signal();
        });
    }

    /// <summary>Runs short tasks one after another on a thread of their own, so that they don't wait for other background tasks.</summary>
    public void RunUrgent(Action work)
    {
        if (_atOnce || _stop.IsCancellationRequested)
        {
            RunAndLog(work);
            return;
        }
        _urgent.Add(work);
        if (Interlocked.Exchange(ref _hasUrgentThread, true)) return;
        new Thread(() => RunAndLog(() =>
        {
            foreach (var next in _urgent.GetConsumingEnumerable(_stop.Token)) RunAndLog(next);
        })) { IsBackground = true, Name = "Urgent work" }.Start();
    }

    /// <summary>Runs a function in the background and returns its result. Exceptions are passed on to the awaiting caller.</summary>
    public Task<T> RunAsync<T>(Func<T> work)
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

    /// <summary>Runs several tasks at the same time and returns when all are done.</summary>
    public void DoAll(List<Action> work)
    {
        if (_atOnce || work.Count < 2) work.ForEach(RunAndLog);
        else Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), RunAndLog);
    }

    /// <summary>Runs a task that takes minutes on a thread of its own with low priority.</summary>
    /// <remarks>The task has to check <see cref="Stop"/> or a token of its own; the program doesn't wait for it at the end.</remarks>
    public Thread RunOnOwnThread(string name, Action work)
    {
        Interlocked.Increment(ref _ownThreads);
        var thread = new Thread(() =>
        {
            RunAndLog(work);
            Interlocked.Decrement(ref _ownThreads);
        }) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = name };
        thread.Start();
        return thread;
    }

    /// <summary>
    /// Pauses the thread before another attempt, for example while another program blocks a file. Returns at once when tasks run on the main
    /// thread.
    /// </summary>
    public void Wait(double seconds)
    {
        if (!_atOnce) Thread.Sleep(TimeSpan.FromSeconds(seconds));
    }

    /// <summary>Cancels <see cref="Stop"/> and waits until all tasks have ended, but for no more than a few seconds.</summary>
    internal void End()
    {
        _stop.Cancel();
        _running.Signal();
        if (!_running.Wait(TimeSpan.FromSeconds(5))) Log.Warn("A background task is still running; the program ends without waiting for it.");
    }

    private static void RunAndLog(Action work)
    {
        try
        {
            work();
        }
        catch (OperationCanceledException)
        {
            // The result isn't needed any more.
        }
        catch (Exception e)
        {
            Log.Error("A background task failed.", e);
        }
    }
}
