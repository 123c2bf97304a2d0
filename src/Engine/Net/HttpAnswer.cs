namespace Twinsight.Engine;

/// <summary>How a request ended.</summary>
/// <param name="Status">What the server said, such as 404; 0 when no server answered.</param>
/// <param name="Failure">What kind of failure it was, for whoever decides what happens next.</param>
/// <param name="Error">What went wrong, for the log; empty when the request succeeded.</param>
/// <param name="Headers">The names count in any letter case.</param>
/// <param name="Body">Empty when it went into a file.</param>
public sealed record HttpAnswer(int Status, HttpFailure Failure, string Error, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    private static readonly Dictionary<string, string> NoHeaders = [];

    public bool Succeeded => Failure == HttpFailure.None;

    internal static HttpAnswer Failed(HttpFailure failure, string error) => new(0, failure, error, NoHeaders, []);
}

/// <summary>Why a request did not bring what it was to bring.</summary>
public enum HttpFailure
{
    None,
    /// <summary>The server answered with an error; <see cref="HttpAnswer.Status"/> says which.</summary>
    Status,
    UnknownHost,
    /// <summary>The server refused the connection, or it broke off before all had come.</summary>
    Connection,
    TimedOut,
    /// <summary>The address is that of a file on this computer, and there is none.</summary>
    NoSuchFile,
    /// <summary>This computer could not read the file, or not store the answer.</summary>
    Disk,
    /// <summary>More came than <see cref="HttpRequest.MostBytes"/> allows.</summary>
    TooLarge,
    Other,
}
