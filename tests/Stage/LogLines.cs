/*
 * Collects lines from the static Log.Written event between construction and Dispose, so a test
 * must dispose it, or it goes on taking what later tests log.
 */
namespace Twinsight.Tests;

/// <summary>Collects what is logged while a test runs.</summary>
public sealed class LogLines : IDisposable
{
    private readonly List<(LogLevel Level, string Text)> _lines = [];

    public LogLines() => Log.Written += Take;

    public IEnumerable<string> Errors => _lines.Where(l => l.Level == LogLevel.Error).Select(l => l.Text);

    public IEnumerable<string> All => _lines.Select(l => l.Text);

    public void Dispose() => Log.Written -= Take;

    private void Take(LogLevel level, string text) => _lines.Add((level, text));
}
