using System.Collections.Concurrent;
using System.Runtime.InteropServices;

namespace Twinsight.Tests;

/// <summary>Fails a test at its end if the running app has logged an exception that the test doesn't expect.</summary>
/// <remarks>The engine catches the exceptions of components, tweens, routines and input, and only logs them.</remarks>
public sealed class ErrorCheck : IDisposable
{
    private readonly List<string> _expected = [];

    // Other threads log too.
    private readonly ConcurrentQueue<string> _errors = new();

    public ErrorCheck() => Log.Failed += Add;

    /// <summary>Allows errors whose message or exception contains this text.</summary>
    public void Expect(string part) => _expected.Add(part);

    public void Dispose()
    {
        Log.Failed -= Add;
        // The pointer is set while a failed assertion leaves a `using` block. Another exception would replace it.
        if (Marshal.GetExceptionPointers() != 0) return;
        if (_errors.FirstOrDefault(error => !_expected.Exists(error.Contains)) is { } unexpected)
            throw new InvalidOperationException($"The app logged an exception that the test doesn't expect: {unexpected}");
    }

    private void Add(string text, Exception? cause)
    {
        if (cause != null) _errors.Enqueue($"{text}{Environment.NewLine}{cause}");
    }
}
