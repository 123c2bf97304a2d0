namespace Twinsight.Framework.Net.WebRequests;

/// <summary>How a backend request ended.</summary>
public sealed record WebRequestResponse
{
    public bool Success { get; init; }

    /// <summary>The response's headers; after an error only "responseCode" with the server's code; none after a time-out.</summary>
    public IReadOnlyDictionary<string, string>? Headers { get; init; }

    public byte[]? Bytes { get; init; }

    /// <summary>The request took longer than it may, or its download stood still.</summary>
    public bool ClientTimedOut { get; init; }

    /// <summary>The server sent nothing in time.</summary>
    public bool ServerTimedOut { get; init; }
}
