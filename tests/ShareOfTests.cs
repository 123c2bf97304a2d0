using System.Reflection;
using Xunit.Abstractions;
using Xunit.Sdk;

namespace Twinsight.Tests;

/// <summary>Lets several processes try a project's tests between them: with TEST_SHARE=2/4 this is the second of four.</summary>
/// <remarks>They are dealt one by one, so none is left out. Without the variable a process tries them all.</remarks>
internal sealed class ShareOfTests(IMessageSink messages) : XunitTestFramework(messages)
{
    protected override ITestFrameworkExecutor CreateExecutor(AssemblyName assemblyName) => new Dealer(assemblyName, SourceInformationProvider, DiagnosticMessageSink);

    private sealed class Dealer(AssemblyName assembly, ISourceInformationProvider sources, IMessageSink messages) : XunitTestFrameworkExecutor(assembly, sources, messages)
    {
        protected override void RunTestCases(IEnumerable<IXunitTestCase> testCases, IMessageSink executionMessageSink, ITestFrameworkExecutionOptions executionOptions)
        {
            if (Environment.GetEnvironmentVariable("TEST_SHARE")?.Split('/') is [var share, var shares])
                testCases = testCases.Where((_, i) => i % int.Parse(shares) == int.Parse(share) - 1);
            base.RunTestCases(testCases, executionMessageSink, executionOptions);
        }
    }
}
