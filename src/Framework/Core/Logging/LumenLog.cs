namespace Twinsight.Framework.Core;

/// <summary>Writes log lines to the engine's log; assertions are left out.</summary>
public sealed class LumenLog : IQuorLogger
{
    public void Log(object? log) => Engine.Log.Info($"{log}");

    public void LogWarning(object? log) => Engine.Log.Warn($"{log}");

    public void LogError(object? log) => Engine.Log.Error($"{log}");

    public void LogAssert(object? log) { }

    public void LogException(Exception exception) => Engine.Log.Error(exception.Message, exception);
}
