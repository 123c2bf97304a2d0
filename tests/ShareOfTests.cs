using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestFramework(typeof(Twinsight.Tests.ShareOfTests))]

namespace Twinsight.Tests;

/// <summary>Lets several processes try a project's tests between them: with TEST_SHARE=2/4 this is the second of four.</summary>
/// <remarks>They are dealt one by one, so none is left out. Without the variable a process tries them all.</remarks>
public sealed class ShareOfTests : XunitTestFramework
{
    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) => new PartialTestExecutor(base.CreateExecutor(assembly));

    private sealed class PartialTestExecutor(ITestFrameworkExecutor executor) : ITestFrameworkExecutor
    {
        public ValueTask RunTestCases(
            IReadOnlyCollection<ITestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions,
            CancellationToken? cancellationToken)
        {
            if (Environment.GetEnvironmentVariable("TEST_SHARE")?.Split('/') is [var share, var shares])
                testCases = [.. testCases.Where((_, i) => i % int.Parse(shares) == int.Parse(share) - 1)];
            return executor.RunTestCases(testCases, executionMessageSink, executionOptions, cancellationToken);
        }
    }
}
