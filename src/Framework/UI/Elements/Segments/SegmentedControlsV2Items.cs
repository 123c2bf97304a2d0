/*
 * Keeps a pool of segments under one parent and addresses them by index. Build creates the missing
 * ones, lays out the first _count and hides the rest; Select and SetBadge then reach only those
 * shown. A click changes nothing here: it reports its index through onClick, and the selection
 * moves when Select is called.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>The segments of a control, which are kept when fewer are shown.</summary>
internal sealed class SegmentedControlsV2Items(Template blueprint, Node parent)
{
    private readonly List<SegmentedControlsV2Item> _items = [];
    private int _count, _current;

    public void Build(SegmentedControlsSetupV2.SegmentedControlsSetupItemV2[] segments, int current, Action<int> onClick, SegmentedControlsColorSetup colors)
    {
        (_count, _current) = (segments.Length, current);
        // The list only grows, so after a rebuild with fewer segments it holds more than _count.
        while (_items.Count < _count)
            _items.Add(blueprint.Create(parent).Get<SegmentedControlsV2Item>() ?? throw new InvalidOperationException($"The template '{blueprint.Name}' makes no segment."));
        for (int i = 0; i < _items.Count; i++)
        {
            var item = _items[i];
            item.Node.Active = i < _count;
            if (i >= _count) continue;
            // By anchors, so that the segments stay equal whatever happens to the control's width.
            (item.Node.AnchorMin, item.Node.AnchorMax) = (new Vector2((float)i / _count, 0), new Vector2((i + 1f) / _count, 1));
            // The lambda needs its own copy, since the loop's i would have reached _items.Count by
            // the time of a click.
            int index = i;
            item.Init(segments[i], i == current, colors, () => onClick(index));
        }
    }

    public void Select(int index, bool animated)
    {
        if (index == _current) return;
        // An index outside the shown segments selects none; it is still stored.
        if (_current >= 0 && _current < _count) _items[_current].SetSelection(false, animated);
        if (index >= 0 && index < _count) _items[index].SetSelection(true, animated);
        _current = index;
    }

    public void SetBadge(int index, string? value, bool animated)
    {
        if (index >= 0 && index < _count) _items[index].SetBadge(value, animated);
    }
}
