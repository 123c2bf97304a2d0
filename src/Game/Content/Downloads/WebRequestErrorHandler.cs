namespace Twinsight.Game;

/// <summary>Finds out why a download has failed.</summary>
public static class WebRequestErrorHandler
{
    public static WebRequestErrorType GetErrorType(Exception exception) => exception switch
    {
        DownloadException download => download.Type,
        // Other exceptions give the reason only in their message.
        { Message: var text } when text.Contains("Cannot resolve destination host") => WebRequestErrorType.CannotResolveDestinationHost,
        { Message: var text } when text.Contains("404") => WebRequestErrorType.FileNotFound,
        { Message: var text } when text.Contains("Request timeout") => WebRequestErrorType.TimeoutError,
        { Message: var text } when text.Contains("No Internet Connection") => WebRequestErrorType.NoInternet,
        _ => WebRequestErrorType.Other,
    };

    /// <summary>Whether the download has failed because of the network connection, which the player may be able to fix.</summary>
    public static bool IsOffline(WebRequestErrorType type) =>
        type is WebRequestErrorType.CannotResolveDestinationHost or WebRequestErrorType.TimeoutError or WebRequestErrorType.NoInternet;
}

/// <summary>The reasons why a download can fail.</summary>
public enum WebRequestErrorType
{
    /// <summary>The file doesn't exist on the server or on this computer.</summary>
    FileNotFound,
    CannotResolveDestinationHost,
    TimeoutError,
    /// <summary>There is no network, or the connection was refused or lost.</summary>
    NoInternet,
    Other,
    /// <summary>The file was downloaded, but the disk is full.</summary>
    DiskFull,
    /// <summary>The file is locked or access to it is denied.</summary>
    Held,
}

/// <summary>Thrown when a download has failed.</summary>
public sealed class DownloadException(WebRequestErrorType type, string message) : Exception(message)
{
    public WebRequestErrorType Type => type;
}
