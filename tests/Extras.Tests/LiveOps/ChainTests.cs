/*
 * Runs a LiveOpsChain whose steps each get a callback: null lets the next step run, and an error
 * ends the run and is handed to the end callback. The second step only stores its callback in
 * answer, so the test can look at the chain in the middle of a run and decide when it goes on.
 */
using Twinsight.LiveOps;

namespace Twinsight.Extras.Tests;

public sealed class ChainTests
{
    [Fact]
    public void Steps_of_a_chain_run_one_after_another_until_one_fails()
    {
        var (chain, heard, failure) = (new LiveOpsChain(), new List<string>(), new ServerFallbackData());
        LiveOpsResultDelegate? answer = null;
        // An empty chain calls its end at once, without an error.
        chain.Start(error => heard.Add($"nothing to do, {error == null}"));
        chain.Add(done =>
        {
            heard.Add("first");
            done(null);
        });
        chain.Add(done => answer = done);
        chain.Add(done =>
        {
            heard.Add("third");
            done(null);
        });
        chain.Start(error => heard.Add($"end, {error == failure}"));
        // The second step has not answered yet, and no step may be added during a run.
        Assert.Throws<InvalidOperationException>(() => chain.Add(static done => done(null)));
        answer?.Invoke(failure);
        Assert.Equal(["nothing to do, True", "first", "end, True"], heard);

        // The remaining step belongs to the next run, which is interrupted before its end.
        chain.Add(done => answer = done);
        // The kept third step runs first and brings the count to 4. The new step then waits, and
        // its answer after the interruption stops the chain without calling the end.
        chain.Start(_ => heard.Add("never"));
        chain.IsInterrupted = true;
        answer?.Invoke(null);
        Assert.Equal((4, "third", false), (heard.Count, heard[^1], chain.IsRunning));
    }
}
