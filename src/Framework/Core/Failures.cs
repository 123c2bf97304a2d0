using System.Globalization;
using System.Text.Json;

namespace Twinsight.Framework.Core;

/// <summary>Why an operation failed. Its text form is a short JSON object for logs and analytics.</summary>
public interface IFallbackData
{
    int Code { get; }
}

/// <summary>A failure caused by an exception.</summary>
public class ExceptionFallbackData : IFallbackData
{
    public ExceptionFallbackData() { }

    public ExceptionFallbackData(Exception exception) => Exception = exception;

    public virtual int Code => 10003;

    public Exception? Exception { get; set; }

    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Exception?.Message)}}}""";
}

/// <summary>A failure described by a message.</summary>
public class MessageFallbackData : IFallbackData
{
    public MessageFallbackData() { }

    public MessageFallbackData(string message) => Message = message;

    public virtual int Code => 10004;

    public string Message { get; set; } = "";

    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Message)}}}""";
}

/// <summary>A failure because there is no network connection.</summary>
public class NetworkFallbackData : IFallbackData
{
    public virtual int Code => 10002;

    public override string ToString() => $$"""{"Code": {{Code}}}""";
}

/// <summary>A failure of a request to a server.</summary>
public class ServerFallbackData : IFallbackData
{
    public virtual int Code => 10005;

    public string Url { get; set; } = "";

    /// <summary>The HTTP status code; 0 when no answer came.</summary>
    public int ServerCode { get; set; }

    public string Message { get; set; } = "";

    /// <summary>The duration of the request in whole seconds.</summary>
    public int Time1s { get; set; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Message)}},"ServerCode":{{ServerCode}},"Url":{{FallbackText.Quote(Url)}}}""");
}

/// <summary>A failure because the disk is too full; both sizes are in bytes.</summary>
public class StorageFallbackData : IFallbackData
{
    public virtual int Code => 10001;

    public long RequiredStorageSpace { get; set; }

    public long AvailableSpace { get; set; }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture,
        $$"""{"Code": {{Code}},"Available":{{AvailableSpace}},"Required":{{RequiredStorageSpace}}}""");
}

/// <summary>Called when an operation has failed.</summary>
public delegate void FallbackDelegate(IFallbackData data);

/// <summary>Escapes texts for the JSON form of a failure.</summary>
internal static class FallbackText
{
    /// <summary>Returns the text as a quoted and escaped JSON string.</summary>
    public static string Quote(string? text) => JsonSerializer.Serialize(text ?? "", JsonFormat.Standard);
}
