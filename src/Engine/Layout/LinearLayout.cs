namespace Twinsight.Engine;

/// <summary>The base class of <see cref="Row"/> and <see cref="Column"/>, which place children one after another.</summary>
/// <remarks>
/// Children get their preferred size. With too little space all shrink towards their minimum; with extra space the flexible ones grow. Children
/// without a preferred size, and those in a direction that isn't controlled, keep their own size.
/// </remarks>
public abstract class LinearLayout : Arranger
{
    private readonly List<(Node Child, SizeRequest Wish, bool Controlled)> _members = [];
    private readonly int _along;
    private float _spacing, _slack;
    private bool _controlWidth = true, _controlHeight = true, _expandWidth, _expandHeight;

    private protected LinearLayout(int along) => _along = along;

    public float Spacing { get => _spacing; set => Set(ref _spacing, value); }

    /// <summary>How much of the padding at each end is given up before the children shrink, in units.</summary>
    public float Slack { get => _slack; set => Set(ref _slack, value); }

    /// <summary>Whether the children's width is set; otherwise they keep their own.</summary>
    public bool ControlWidth { get => _controlWidth; set => Set(ref _controlWidth, value); }

    /// <summary>Whether the children's height is set; otherwise they keep their own.</summary>
    public bool ControlHeight { get => _controlHeight; set => Set(ref _controlHeight, value); }

    /// <summary>Whether all children share the extra width.</summary>
    public bool ExpandWidth { get => _expandWidth; set => Set(ref _expandWidth, value); }

    /// <summary>Whether all children share the extra height.</summary>
    public bool ExpandHeight { get => _expandHeight; set => Set(ref _expandHeight, value); }

    internal override SizeRequest Measure(int axis)
    {
        Gather(axis);
        float padding = Padding.GetTotal(axis), min = 0, preferred = 0, flexible = 0;
        foreach (var (_, wish, _) in _members)
        {
            if (axis == _along) (min, preferred, flexible) = (min + wish.Min, preferred + wish.Preferred, flexible + wish.Flexible);
            else (min, preferred, flexible) = (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, wish.Flexible));
        }
        if (axis != _along) return new SizeRequest(min + padding, preferred + padding, flexible);
        padding += _spacing * Math.Max(0, _members.Count - 1);
        return new SizeRequest(min + padding - 2 * _slack, preferred + padding, flexible);
    }

    internal override void Place(int axis)
    {
        var total = Measure(axis);
        float room = Node.Size[axis];
        if (axis == _along) PlaceAlong(axis, total, room);
        else PlaceAcross(axis, room - Padding.GetTotal(axis));
    }

    private void PlaceAlong(int axis, SizeRequest total, float room)
    {
        float slack = Math.Clamp(total.Preferred - room, 0, 2 * _slack);
        total = total with { Preferred = total.Preferred - slack };
        float spare = room - total.Preferred;
        float share = spare > 0 && total.Flexible > 0 ? spare / total.Flexible : 0;
        float shrink = spare < 0 && total.Preferred > total.Min ? Math.Clamp(-spare / (total.Preferred - total.Min), 0, 1) : 0;
        float used = total.Preferred + share * total.Flexible - shrink * (total.Preferred - total.Min);
        float at = Padding.GetStart(axis) - slack / 2 + GetLeadingSpace(axis, room - used);
        foreach (var (child, wish, controlled) in _members)
        {
            float slot = wish.Preferred + share * wish.Flexible - shrink * (wish.Preferred - wish.Min);
            float size = controlled ? slot : wish.Preferred;
            PutAt(child, axis, at + GetLeadingSpace(axis, slot - size), size);
            at += slot + _spacing;
        }
    }

    private void PlaceAcross(int axis, float room)
    {
        foreach (var (child, wish, controlled) in _members)
        {
            float size = !controlled ? wish.Preferred : wish.Flexible > 0 ? Math.Max(wish.Min, room) : Math.Clamp(room, wish.Min, wish.Preferred);
            PutAt(child, axis, Padding.GetStart(axis) + GetLeadingSpace(axis, room - size), size);
        }
    }

    private void Gather(int axis)
    {
        bool control = axis == 0 ? _controlWidth : _controlHeight, expand = axis == 0 ? _expandWidth : _expandHeight;
        _members.Clear();
        foreach (var child in Node.ChildList)
        {
            if (!IsIncluded(child)) continue;
            var wish = control ? SizeRequest.Of(child, axis) : default;
            // A child that expands is always controlled: if its current size counted as its own, it could grow but never shrink again.
            bool controlled = control && !(wish.Silent && !expand);
            if (!controlled)
            {
                float own = SizeRequest.OwnSize(child, axis);
                wish = new SizeRequest(own, own, 0);
            }
            if (expand) wish = wish with { Flexible = Math.Max(1, wish.Flexible) };
            _members.Add((child, wish, controlled));
        }
    }
}
