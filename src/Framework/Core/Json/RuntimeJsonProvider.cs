namespace Twinsight.Framework.Core;

/// <summary>The JSON provider that the whole game shares: fields and properties.</summary>
public sealed class RuntimeJsonProvider() : JsonProviderBase(JsonFormat.Standard);
