namespace Twinsight.Servers;

/// <summary>A request to one of the game's servers.</summary>
/// <param name="Host">The host and port in the request's address, such as "levels.example:5000".</param>
/// <param name="Path">The path below that of the service, without a leading "/".</param>
/// <param name="Headers">The request's headers. Upper and lower case make no difference in their names.</param>
public sealed record ServerRequest(string Method, string Host, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    /// <summary>The part of the address after the "?".</summary>
    public string Query { get; init; } = "";

    /// <summary>Returns the value of a header; empty when it is missing.</summary>
    public string Header(string name) => Headers.GetValueOrDefault(name) ?? "";

    /// <summary>Returns the value of a query parameter, as in "?id=7,8"; empty when it is missing.</summary>
    public string Parameter(string name)
    {
        foreach (string part in Query.Split('&'))
            if (part.Split('=', 2) is [var key, var value] && key == name) return Uri.UnescapeDataString(value);
        return "";
    }
}
