namespace Twinsight.Game;

/// <summary>Tells why a download failed, for whoever decides what happens next.</summary>
public static class WebRequestErrorHandler
{
    public static WebRequestErrorType GetErrorType(Exception exception) => exception switch
    {
        DownloadException download => download.Type,
        // Others say it only in their text.
        { Message: var text } when text.Contains("Cannot resolve destination host") => WebRequestErrorType.CannotResolveDestinationHost,
        { Message: var text } when text.Contains("404") => WebRequestErrorType.FileNotFound,
        { Message: var text } when text.Contains("Request timeout") => WebRequestErrorType.TimeoutError,
        { Message: var text } when text.Contains("No Internet Connection") => WebRequestErrorType.NoInternet,
        _ => WebRequestErrorType.Other,
    };

    /// <summary>Whether it failed for the network's sake, so that the player can do something about it.</summary>
    public static bool IsOffline(WebRequestErrorType type) =>
        type is WebRequestErrorType.CannotResolveDestinationHost or WebRequestErrorType.TimeoutError or WebRequestErrorType.NoInternet;
}

/// <summary>Why a download failed.</summary>
public enum WebRequestErrorType
{
    /// <summary>The server, or this computer, has no such file.</summary>
    FileNotFound,
    CannotResolveDestinationHost,
    TimeoutError,
    /// <summary>There is no network, or the connection was refused or broke.</summary>
    NoInternet,
    Other,
    /// <summary>It came, but the disk has no room for it.</summary>
    DiskFull,
    /// <summary>Something keeps its file from being read or written.</summary>
    Held,
}

/// <summary>A download that failed, and why.</summary>
public sealed class DownloadException(WebRequestErrorType type, string message) : Exception(message)
{
    public WebRequestErrorType Type => type;
}
