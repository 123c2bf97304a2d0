using System.Text;

namespace Twinsight.Framework.Core;

/// <summary>Receives log messages of five types.</summary>
public interface IQuorLogger
{
    void Log(object? log);

    void LogWarning(object? log);

    void LogError(object? log);

    void LogAssert(object? log);

    void LogException(Exception exception);
}

/// <summary>The message types of an <see cref="IQuorLogger"/>.</summary>
public enum LogType { Error, Assert, Warning, Log, Exception }

/// <summary>Writes messages to the engine's log; assertions are ignored.</summary>
public sealed class LumenLog : IQuorLogger
{
    public void Log(object? log) => Engine.Log.Info($"{log}");

    public void LogWarning(object? log) => Engine.Log.Warn($"{log}");

    public void LogError(object? log) => Engine.Log.Error($"{log}");

    public void LogAssert(object? log) { }

    public void LogException(Exception exception) => Engine.Log.Error(exception.Message, exception);
}

/// <summary>Keeps messages in memory, in a separate text for each type.</summary>
public sealed class StringBuilderLog : IQuorLogger
{
    private readonly StringBuilder _log = new();
    private readonly StringBuilder _warning = new();
    private readonly StringBuilder _error = new();
    private readonly StringBuilder _assert = new();
    private readonly StringBuilder _exception = new();

    public void Log(object? log) => _log.Append(log).AppendLine();

    public void LogWarning(object? log) => _warning.Append(log).AppendLine();

    public void LogError(object? log) => _error.Append(log).AppendLine();

    public void LogAssert(object? log) => _assert.Append(log).AppendLine();

    public void LogException(Exception exception) => _exception.Append(exception).AppendLine();

    /// <summary>Stores errors as errors and assertions as plain messages; ignores the other types.</summary>
    public void Log(object? log, LogType logType)
    {
        switch (logType)
        {
            case LogType.Error: LogError(log); break;
            case LogType.Assert: Log(log); break;
            case LogType.Warning or LogType.Log or LogType.Exception: break;
            default: throw new ArgumentOutOfRangeException(nameof(logType), logType, null);
        }
    }

    public string GetLog(LogType logType) => logType switch
    {
        LogType.Error => _error.ToString(),
        LogType.Assert => _assert.ToString(),
        LogType.Warning => _warning.ToString(),
        LogType.Log => _log.ToString(),
        LogType.Exception => _exception.ToString(),
        _ => throw new ArgumentOutOfRangeException(nameof(logType), logType, null),
    };

    /// <summary>Returns all messages, the most severe type first.</summary>
    public string GetLog() => $"{_exception}{_error}{_assert}{_warning}{_log}";
}
