namespace Twinsight.Framework.UI.Elements;

/// <summary>What one segment with a counter shows.</summary>
public sealed record SegmentedControlsItemSetup(string Text, int CounterValue, Action OnClick);
