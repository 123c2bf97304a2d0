/*
 * Tests a lock that serves the latest waiting request first. The test holds the lock while four
 * threads queue up in a known order, cancels one of them, and then lets go, so that the others
 * pass the lock on among themselves.
 */
namespace Twinsight.Workshop.Tests.Levels;

public sealed class LatestFirstLockTests
{
    [Fact]
    public async Task The_latest_request_is_next_and_a_cancelled_one_does_not_block_the_others()
    {
        var turns = new LatestFirstLock();
        var order = new List<int>();
        using var stop = new CancellationTokenSource();
        turns.Begin(default);
        var work = new List<Task>();
        for (int i = 0; i < 4; i++)
        {
            // A copy for each thread, since the variable of a for loop is shared by all of them.
            int number = i;
            var done = new TaskCompletionSource();
            work.Add(done.Task);
            var thread = new Thread(() =>
            {
                try
                {
                    // Only request 2 can be cancelled; the default token never is.
                    turns.Begin(number == 2 ? stop.Token : default);
                    lock (order) order.Add(number);
                    turns.End();
                }
                catch (OperationCanceledException)
                {
                }
                done.SetResult();
            });
            thread.Start();
            // Waits until the thread is blocked in Begin before the next one starts. Without this
            // the order of the requests would be random.
            SpinWait.SpinUntil(() => thread.ThreadState.HasFlag(ThreadState.WaitSleepJoin));
        }
        stop.Cancel();
        // The cancelled thread must finish while the lock is still held; its exception ends the
        // wait.
        await work[2];
        turns.End();
        await Task.WhenAll(work);
        Assert.Equal([3, 1, 0], order);
        // Would wait forever if the cancelled request or the last thread had left the lock taken.
        turns.Begin(default);
    }
}
