namespace Twinsight.Engine;

/// <summary>The result of a web request.</summary>
/// <param name="Status">The status code, such as 404; 0 when no server answered.</param>
/// <param name="Failure">The kind of error, for error handling in code.</param>
/// <param name="Error">The error message for the log; empty when the request succeeded.</param>
/// <param name="Headers">The response headers. Upper and lower case make no difference in their names.</param>
/// <param name="Body">The content; empty when it was saved to a file.</param>
public sealed record HttpAnswer(int Status, HttpFailure Failure, string Error, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    private static readonly Dictionary<string, string> NoHeaders = [];

    public bool Succeeded => Failure == HttpFailure.None;

    internal static HttpAnswer Failed(HttpFailure failure, string error) => new(0, failure, error, NoHeaders, []);
}

/// <summary>The reason why a request failed.</summary>
public enum HttpFailure
{
    None,
    /// <summary>The server answered with an error code, see <see cref="HttpAnswer.Status"/>.</summary>
    Status,
    UnknownHost,
    /// <summary>The connection was refused or broke off.</summary>
    Connection,
    TimedOut,
    /// <summary>The URL points to a local file that doesn't exist.</summary>
    NoSuchFile,
    /// <summary>The local file couldn't be read, or the answer couldn't be saved.</summary>
    Disk,
    /// <summary>The answer was larger than <see cref="HttpRequest.MaxBytes"/>.</summary>
    TooLarge,
    Other,
}
