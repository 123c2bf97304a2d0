using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Why an operation failed. Its text form is a short JSON object for logs and analytics.</summary>
public interface IFallbackData
{
    int Code { get; }
}

/// <summary>An exception was caught.</summary>
public class ExceptionFallbackData : IFallbackData
{
    public ExceptionFallbackData() { }

    public ExceptionFallbackData(Exception exception) => Exception = exception;

    public virtual int Code => 10003;

    public Exception? Exception { get; set; }

    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Exception?.Message)}}}""";
}

/// <summary>A failure that a message tells best.</summary>
public class MessageFallbackData : IFallbackData
{
    public MessageFallbackData() { }

    public MessageFallbackData(string message) => Message = message;

    public virtual int Code => 10004;

    public string Message { get; set; } = "";

    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Message)}}}""";
}

/// <summary>There is no connection to the network.</summary>
public class NetworkFallbackData : IFallbackData
{
    public virtual int Code => 10002;

    public override string ToString() => $$"""{"Code": {{Code}}}""";
}

/// <summary>A server did not give what it was asked for.</summary>
public class ServerFallbackData : IFallbackData
{
    public virtual int Code => 10005;

    public string Url { get; set; } = "";

    /// <summary>The response code, or 0 when no answer came.</summary>
    public int ServerCode { get; set; }

    public string Message { get; set; } = "";

    /// <summary>Whole seconds since the request began.</summary>
    public int Time1s { get; set; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Message)}},"ServerCode":{{ServerCode}},"Url":{{FallbackText.Quote(Url)}}}""");
}

/// <summary>There is too little room on the disk; both sizes are in bytes.</summary>
public class StorageFallbackData : IFallbackData
{
    public virtual int Code => 10001;

    public long RequiredStorageSpace { get; set; }

    public long AvailableSpace { get; set; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $$"""{"Code": {{Code}},"Available":{{AvailableSpace}},"Required":{{RequiredStorageSpace}}}""");
}

/// <summary>Told when an operation failed.</summary>
public delegate void FallbackDelegate(IFallbackData data);

/// <summary>Writes a text into the JSON form of a failure record.</summary>
internal static class FallbackText
{
    /// <summary>The text in quotes, with whatever would break the JSON escaped.</summary>
    public static string Quote(string? text) => JsonSerializer.Serialize(text ?? "", JsonFormat.Standard);
}
