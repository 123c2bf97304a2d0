namespace Twinsight.Engine;

/// <summary>Places its node's children side by side, from the left.</summary>
public sealed class Row() : Chain(0);
