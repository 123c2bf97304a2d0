namespace Twinsight.Servers;

/// <summary>What a client asks one of the game's servers.</summary>
/// <param name="Host">The address under which the client found the server, such as "levels.example:5000".</param>
/// <param name="Path">Below the service's own path, without a leading "/".</param>
/// <param name="Headers">The names count in any letter case.</param>
public sealed record ServerRequest(string Method, string Host, string Path, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    /// <summary>What stands behind the "?" of the address.</summary>
    public string Query { get; init; } = "";

    /// <summary>The header's value; empty when the client did not send it.</summary>
    public string Header(string name) => Headers.GetValueOrDefault(name) ?? "";

    /// <summary>The value of a name in the address's query, as in "?id=7,8"; empty when it is not there.</summary>
    public string Parameter(string name)
    {
        foreach (string part in Query.Split('&'))
            if (part.Split('=', 2) is [var key, var value] && key == name) return Uri.UnescapeDataString(value);
        return "";
    }
}
