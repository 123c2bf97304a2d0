/*
 * Shows the selection by two means: a marker that slides to the selected segment, and separator
 * lines that disappear beside it. Both classes place their nodes with anchors, as fractions of the
 * parent's width. Build takes the number of segments and the selection; Select then changes only
 * the selection and relies on that number.
 */
namespace Twinsight.Framework.UI.Elements;

/// <summary>The marker under the selected segment.</summary>
internal sealed class SegmentedControlsV2Selection(Node marker)
{
    /// <summary>
    /// Never below 1, because Place divides by it.
    /// </summary>
    private int _count = 1, _current;
    private Tween? _move;

    public void Build(int count, int current)
    {
        (_count, _current) = (Math.Max(1, count), current);
        SkipAnimation();
    }

    public void Select(int index, bool animated)
    {
        _current = index;
        if (!animated)
        {
            SkipAnimation();
            return;
        }
        _move?.Stop();
        var (seconds, ease) = SegmentedControlsV2.Motion;
        // Starts where the marker is now, so an interrupted slide continues without a jump.
        // Multiplying by _count turns the anchor back into segments: 0.25 of 4 segments is 1.
        _move = Tween.Value(marker.AnchorMin.X * _count, index, seconds, Place, marker).Ease(ease);
    }

    /// <summary>Moves the marker to the selected segment without an animation.</summary>
    public void SkipAnimation()
    {
        _move?.Stop();
        Place(_current);
    }

    /// <summary>
    /// The segment is fractional during a slide: 1.5 of 4 gives the anchors 0.375 and 0.625.
    /// </summary>
    private void Place(float segment) => (marker.AnchorMin, marker.AnchorMax) = (new Vector2(segment / _count, 0), new Vector2((segment + 1) / _count, 1));
}

/// <summary>The lines between the segments. Lines beside the selected segment are transparent.</summary>
/// <param name="fewest">The minimum number of segments for which lines are shown.</param>
internal sealed class SegmentedControlsV2Separators(Template blueprint, Node parent, int fewest = 3)
{
    private readonly List<Graphic> _lines = [];
    private int _count, _current;
    private float _alpha;

    /// <summary>
    /// There is one line fewer than segments, and none below the minimum. Four segments get lines
    /// at 0.25, 0.5 and 0.75.
    /// </summary>
    public void Build(int itemsCount, int current, SKColor color)
    {
        (_count, _current) = (itemsCount >= fewest ? itemsCount - 1 : 0, current);
        while (_lines.Count < _count)
            _lines.Add(blueprint.Create(parent).Get<Graphic>() ?? throw new InvalidOperationException($"The template '{blueprint.Name}' does not create a line."));
        for (int i = 0; i < _lines.Count; i++)
        {
            _lines[i].Node.Active = i < _count;
            if (i >= _count) continue;
            float place = (i + 1f) / itemsCount;
            (_lines[i].Node.AnchorMin, _lines[i].Node.AnchorMax) = (new Vector2(place, 0), new Vector2(place, 1));
        }
        Paint(color);
    }

    public void Paint(SKColor color)
    {
        // Kept as the alpha of a visible line, which GetAlpha returns for later fades.
        _alpha = color.Alpha / 255f;
        for (int i = 0; i < _count; i++)
        {
            // The colour has to come first, because it brings its own alpha, which Fade then
            // replaces.
            _lines[i].Color = color;
            SegmentedControlsV2Item.Fade(_lines[i], GetAlpha(i, _current), animated: false);
        }
    }

    public void Select(int index, bool animated)
    {
        for (int i = 0; i < _count; i++)
            if (GetAlpha(i, index) != GetAlpha(i, _current)) SegmentedControlsV2Item.Fade(_lines[i], GetAlpha(i, index), animated);
        _current = index;
    }

    /// <summary>
    /// Lasts until the next Build, which sets the active state of all lines again.
    /// </summary>
    public void SetActive(int line, bool isOn)
    {
        if (line < _count) _lines[line].Node.Active = isOn;
    }

    // A line is hidden if it is directly before or after the selected segment.
    private float GetAlpha(int line, int selected) => line == selected - 1 || line == selected ? 0 : _alpha;
}
