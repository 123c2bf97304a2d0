namespace Twinsight.Engine;

/// <summary>The program's log. Lines go to the console and to the listeners of its events.</summary>
public static class Log
{
    /// <summary>Raised for every line, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Raised for every error, with its exception if there is one, on the thread that wrote it.</summary>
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
            // The console output may be redirected to a file on a full disk. Logging must not end the program.
        }
        Written?.Invoke(level, text);
    }
}
