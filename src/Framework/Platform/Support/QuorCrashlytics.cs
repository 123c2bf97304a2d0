using System.Text.RegularExpressions;

namespace Twinsight.Framework.Platform;

/// <summary>Sends logged exceptions to the crash reporter and filters out repetitions.</summary>
/// <remarks>Exceptions can be logged on any thread.</remarks>
/// <param name="spamCount">The occurrence of the same exception that is reported again, marked as spam. All other repetitions are dropped.</param>
/// <param name="errorAsNonFatal">Whether to report errors without an exception too.</param>
public sealed class QuorCrashlytics(int spamCount = 2, bool errorAsNonFatal = false) : Component
{
    // Exceptions count as the same if the beginnings of their stack traces are equal.
    private const int ComparedLength = 100;

    private readonly Dictionary<string, int> _counts = [];

    protected override void OnCreate() => Log.Failed += OnFailed;

    protected override void OnDestroy() => Log.Failed -= OnFailed;

    private void OnFailed(string text, Exception? cause)
    {
        if (cause != null) LogException($"{cause.GetType().Name}: {cause.Message}", cause.StackTrace ?? "");
        else if (errorAsNonFatal) LogException(text, "");
    }

    private void LogException(string message, string stacktrace)
    {
        int count;
        lock (_counts)
        {
            // An exception that was never thrown has no stack trace.
            string key = stacktrace.Length == 0 ? message : stacktrace[..Math.Min(stacktrace.Length, ComparedLength)];
            count = _counts[key] = _counts.GetValueOrDefault(key) + 1;
        }
        if (count == 1) Report(message, stacktrace);
        else if (count == spamCount) Report("[spam] " + message, stacktrace);
    }

    private static void Report(string message, string stacktrace)
    {
        int end = message.IndexOf(':');
        string name = end < 0 ? "Exception" : message[..end].Trim(), reason = message[(end + 1)..].Trim();
        try
        {
            QuorNativeAndroid.CallStatic(AndroidModule.Crashlytics, "LogLumenException", new ReportedException(name, reason, stacktrace));
        }
        catch (Exception e)
        {
            // Don't log an error here: it would be reported again and cause a loop.
            Log.Warn($"The crash reporter failed, so '{message}' is not reported: {e.Message}");
        }
    }
}

/// <summary>An exception in the format of the crash reporter.</summary>
public sealed partial class ReportedException(string name, string reason, string stacktrace) : Exception($"{name} : {reason}. {stacktrace}")
{
    /// <summary>Returns one line for each call in the stack trace, without the folders of the computer that built the program.</summary>
    public override string ToString()
    {
        var calls = Call().Matches(stacktrace);
        return calls.Count == 0 ? Message : string.Join(Environment.NewLine, calls.Select(Describe).Prepend($"{name} : {reason}."));
    }

    private static string Describe(Match call)
    {
        var groups = call.Groups;
        return $"   {groups["class"]}.{groups["method"]}" + (groups["file"].Success ? $" ({groups["file"]}:{groups["line"]})" : "");
    }

    // "at Twinsight.Game.Level.Load(String name) in /home/me/Level.cs:line 12"
    [GeneratedRegex(@"(?<class>\S+)\.(?<method>[^\s.]+)\s?\([^)\n]*\)(?:[^\n]*[/\\](?<file>[^/\\\n]+):(?:line )?(?<line>\d+))?")]
    private static partial Regex Call();
}
