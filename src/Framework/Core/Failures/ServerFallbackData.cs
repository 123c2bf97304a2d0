using System.Globalization;

namespace Twinsight.Framework.Core;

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
