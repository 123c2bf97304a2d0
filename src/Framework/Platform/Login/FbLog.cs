namespace Twinsight.Framework.Platform;

/// <summary>The debug lines of the social login.</summary>
[ELog(Tag)]
public static class FbLog
{
    public const string Tag = "[FbLogin]";

    public static void Log(string message) => EDebug.LogD(Tag, message);
}
