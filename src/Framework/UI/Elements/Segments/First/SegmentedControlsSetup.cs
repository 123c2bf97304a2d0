namespace Twinsight.Framework.UI.Elements;

/// <summary>What a row of segments with counters shows.</summary>
/// <param name="Segments">The texts, each with the number beside it.</param>
/// <param name="OnClick">Called with the index of the clicked segment.</param>
public sealed record SegmentedControlsSetup(Dictionary<string, int> Segments, Action<int>? OnClick);
