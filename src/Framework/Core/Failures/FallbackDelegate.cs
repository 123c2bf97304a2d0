namespace Twinsight.Framework.Core;

/// <summary>Told when an operation failed.</summary>
public delegate void FallbackDelegate(IFallbackData data);
