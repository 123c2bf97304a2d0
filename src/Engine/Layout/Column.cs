namespace Twinsight.Engine;

/// <summary>Places its node's children one below the other, from the top.</summary>
public sealed class Column() : Chain(1);
