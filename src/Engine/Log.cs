namespace Twinsight.Engine;

/// <summary>The program's log: lines for the console, and for whoever listens.</summary>
public static class Log
{
    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Raised for every error, with its cause if that is known, on the thread that wrote it.</summary>
    public static event Action<string, Exception?>? Failed;

    public static void Info(string text) => Write(LogLevel.Info, text);

    public static void Warn(string text) => Write(LogLevel.Warning, text);

    public static void Error(string text, Exception? cause = null)
    {
        Write(LogLevel.Error, cause == null ? text : $"{text}{Environment.NewLine}{cause}");
        Failed?.Invoke(text, cause);
    }

    private static void Write(LogLevel level, string text)
    {
        try
        {
            (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(text);
        }
        catch (IOException)
        {
            // Some systems keep a program's output on the disk, which may be full. The program goes on without it.
        }
        Written?.Invoke(level, text);
    }
}
