namespace Twinsight.Engine;

/// <summary>How a request ended.</summary>
/// <param name="Status">What the server said, such as 404; 0 when no server answered.</param>
/// <param name="Error">What went wrong; empty when the request succeeded.</param>
/// <param name="Headers">The names count in any letter case.</param>
/// <param name="Body">Empty when it went into a file.</param>
public sealed record HttpAnswer(int Status, string Error, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    /// <summary>The error of a request that took longer than it may.</summary>
    public const string TimedOut = "Request timeout";

    private static readonly Dictionary<string, string> NoHeaders = [];

    public bool Succeeded => Error.Length == 0;

    internal static HttpAnswer Failed(string error) => new(0, error, NoHeaders, []);
}
