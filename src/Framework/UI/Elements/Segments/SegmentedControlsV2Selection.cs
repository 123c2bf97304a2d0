namespace Twinsight.Framework.UI.Elements;

/// <summary>The marker under the selected segment.</summary>
internal sealed class SegmentedControlsV2Selection(Node marker)
{
    private int _count = 1, _current;
    private Tween? _move;

    public void Build(int count, int current)
    {
        (_count, _current) = (Math.Max(1, count), current);
        Settle();
    }

    public void Select(int index, bool animated)
    {
        _current = index;
        if (!animated)
        {
            Settle();
            return;
        }
        _move?.Stop();
        var (seconds, ease) = SegmentedControlsV2.Motion;
        _move = Tween.Value(marker.AnchorMin.X * _count, index, seconds, Place, marker).Ease(ease);
    }

    /// <summary>Puts the marker where it belongs, at once.</summary>
    public void Settle()
    {
        _move?.Stop();
        Place(_current);
    }

    private void Place(float segment) => (marker.AnchorMin, marker.AnchorMax) = (new Vector2(segment / _count, 0), new Vector2((segment + 1) / _count, 1));
}
