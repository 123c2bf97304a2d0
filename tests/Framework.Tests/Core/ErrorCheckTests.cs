/*
 * Tests that ErrorCheck, when disposed, throws for a logged exception whose text was not expected,
 * but lets an exception that is already leaving the test pass through unchanged.
 */
namespace Twinsight.Framework.Tests.Core;

public sealed class ErrorCheckTests
{
    [Fact]
    public void An_unexpected_exception_in_the_log_fails_a_test_without_hiding_its_own_failure()
    {
        Assert.Contains("no picture", Assert.Throws<InvalidOperationException>(static () => Run("no sound", null)).Message);
        Run("no picture", null);
        Assert.Throws<TimeoutException>(static () => Run("no sound", new TimeoutException()));
    }

    private static void Run(string expected, Exception? failure)
    {
        using var check = new ErrorCheck();
        check.Expect(expected);
        Log.Error("A button failed.", new InvalidDataException("There is no picture."));
        if (failure != null) throw failure;
    }
}
