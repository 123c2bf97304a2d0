namespace Twinsight.Framework.UI.Elements;

/// <summary>What a segmented control shows, and who hears of clicks.</summary>
public sealed class SegmentedControlsSetupV2(SegmentedControlsSetupV2.SegmentedControlsSetupItemV2[] segments, Action<int>? onClick, int selection, bool subscribed)
{
    public SegmentedControlsSetupV2(string[] titles, Action<int>? onClick, int selection, bool subscribed)
        : this(Array.ConvertAll(titles, t => new SegmentedControlsSetupItemV2(t)), onClick, selection, subscribed) { }

    public SegmentedControlsSetupItemV2[] Segments => segments;

    /// <summary>Called with the index of the clicked segment.</summary>
    public Action<int>? OnClick => onClick;

    /// <summary>The segment that is selected at first.</summary>
    public int Selection => selection;

    /// <summary>Whether clicks are reported now.</summary>
    public bool Subscribed { get; set; } = subscribed;

    /// <param name="Badge">A small text beside the title; null for none.</param>
    public sealed record SegmentedControlsSetupItemV2(string Title, string? Badge = null);
}
