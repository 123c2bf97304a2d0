namespace Twinsight.Engine;

/// <summary>Places its node's children beside each other, from the left.</summary>
public sealed class Row() : LinearLayout(0);
