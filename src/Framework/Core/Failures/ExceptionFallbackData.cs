/*
 * Carries a caught exception as failure data; the text form holds the code and the exception's
 * message, without its type or stack trace.
 */
namespace Twinsight.Framework.Core;

/// <summary>An exception was caught.</summary>
public class ExceptionFallbackData : IFallbackData
{
    public ExceptionFallbackData() { }

    public ExceptionFallbackData(Exception exception) => Exception = exception;

    public virtual int Code => 10003;

    public Exception? Exception { get; set; }

    /// <summary>
    /// With no exception set, Quote turns the null into an empty JSON string.
    /// </summary>
    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Exception?.Message)}}}""";
}
