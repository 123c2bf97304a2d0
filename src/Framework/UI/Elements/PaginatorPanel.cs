namespace Twinsight.Framework.UI.Elements;

/// <summary>A page indicator with a dot for each page. If there are many pages, it only shows those near the current one.</summary>
public sealed class PaginatorPanel : Component
{
    private const int VisibleCount = 7, Around = 3;
    private const double MoveSeconds = 0.3;

    private readonly float _size, _currentWidth, _gap;
    private readonly Action<Plate, bool> _paint;
    private readonly LayoutItem _room;
    private readonly List<Dot> _dots = [];
    private Tween? _move;

    private PaginatorPanel(LayoutItem room, float size, float currentWidth, float gap, Action<Plate, bool> paint) =>
        (_room, _size, _currentWidth, _gap, _paint) = (room, size, currentWidth, gap, paint);

    /// <summary>The index of the current page, starting with 0.</summary>
    public int CurrentIndex { get; private set; }

    /// <param name="paint">Sets the colour of a dot. The second argument is whether it is the current page's dot.</param>
    public static PaginatorPanel Put(Node parent, float size, float currentWidth, float gap, Action<Plate, bool> paint)
    {
        var node = new Node("Dots", parent);
        return node.Add(new PaginatorPanel(node.Add(new LayoutItem { PreferredHeight = size }), size, currentWidth, gap, paint));
    }

    /// <summary>Shows the given number of pages. The indicator is hidden if there is only one.</summary>
    /// <param name="animated">Whether to animate the dots from their current positions.</param>
    public void Show(int count, int currentIndex, bool animated = false)
    {
        _move?.Stop();
        CurrentIndex = currentIndex;
        Node.Active = count > 1;
        while (_dots.Count < count) _dots.Add(new Dot(new Node("Dot", Node).Add(new Plate { Radius = Plate.Pill })));
        // On the first and last page, the row of dots doesn't move any further.
        int middle = count > VisibleCount ? Math.Clamp(currentIndex, 1, count - 2) : currentIndex;
        for (int i = 0; i < _dots.Count; i++)
        {
            int way = count > VisibleCount ? Math.Abs(i - middle) : 0;
            bool isCurrent = i == currentIndex;
            float size = _size * Math.Min(1, 1.3f - 0.3f * way);
            var form = i < count && way <= Around ? new Vector3(isCurrent ? _currentWidth : size, size, _gap) : Vector3.Zero;
            _dots[i].SetTarget(form, plate => _paint(plate, isCurrent));
        }
        _room.PreferredWidth = _dots.Sum(static dot => dot.Room) - _gap;
        if (animated) _move = Tween.Value(0, 1, MoveSeconds, Move, this).Ease(Easing.InOutCubic).InRealTime();
        Move(animated ? 0 : 1);
    }

    /// <summary>Places all dots in a centred row, at the given progress of the animation (0 to 1).</summary>
    private void Move(float part)
    {
        float all = 0;
        foreach (var dot in _dots) all += dot.Move(part);
        float left = -all / 2;
        foreach (var dot in _dots) left = dot.Place(left);
    }

    /// <summary>A dot that can be animated between two forms. A form consists of width, height and distance to the next dot.</summary>
    private sealed class Dot(Plate plate)
    {
        private Vector3 _from, _to, _now;
        private SKColor _before, _after;

        public float Room => _to.X + _to.Z;

        public void SetTarget(Vector3 form, Action<Plate> paint)
        {
            (_from, _to, _before) = (_now, form, plate.Color);
            // The theme only colours active nodes.
            plate.Node.Active = _now.X + form.X > 0;
            paint(plate);
            _after = plate.Color;
        }

        public float Move(float part)
        {
            _now = Vector3.Lerp(_from, _to, part);
            plate.Color = _before.Mix(_after, part);
            return _now.X + _now.Z;
        }

        public float Place(float left)
        {
            plate.Node.Active = _now.X > 0;
            (plate.Node.Size, plate.Node.Offset) = (new Vector2(_now.X, _now.Y), new Vector2(left + (_now.X + _now.Z) / 2, 0));
            return left + _now.X + _now.Z;
        }
    }
}
