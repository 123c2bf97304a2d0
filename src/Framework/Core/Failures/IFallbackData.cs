namespace Twinsight.Framework.Core;

/// <summary>Why an operation failed. Its text form is a short JSON object for logs and analytics.</summary>
public interface IFallbackData
{
    int Code { get; }
}
