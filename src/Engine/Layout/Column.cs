namespace Twinsight.Engine;

/// <summary>Places its node's children below each other, from the top.</summary>
public sealed class Column() : LinearLayout(1);
