/*
 * Carries a plain message as failure data; Quote escapes it, so quotes or line breaks in it can't
 * break the JSON text.
 */
namespace Twinsight.Framework.Core;

/// <summary>A failure that a message tells best.</summary>
public class MessageFallbackData : IFallbackData
{
    public MessageFallbackData() { }

    public MessageFallbackData(string message) => Message = message;

    public virtual int Code => 10004;

    public string Message { get; set; } = "";

    public override string ToString() => $$"""{"Code": {{Code}},"Message":{{FallbackText.Quote(Message)}}}""";
}
