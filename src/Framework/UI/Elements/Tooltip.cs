namespace Twinsight.Framework.UI.Elements;

/// <summary>A tooltip: a bubble that appears when the mouse rests on an element. It disappears when the mouse leaves or after some seconds.</summary>
public sealed class Tooltip : Component, IHoverListener
{
    private const double ShowDelay = 0.3, FadeSeconds = 0.2, Seconds = 7;
    private const float Gap = 3, Margin = 12;

    private readonly bool _isBelow;
    private Bubble? _bubble;
    private Group? _fade;
    private Words _words;
    private float _left;

    // The mouse position in the last frame, and whether the element moved under a resting mouse. In that case, wait for a mouse movement.
    private Vector2? _mouse;
    private bool _waitsForMouse;

    private Tooltip(Words words, bool isBelow) => (_words, _isBelow) = (words, isBelow);

    /// <summary>The text. A new text is used the next time the tooltip appears.</summary>
    public Words Words
    {
        set
        {
            _words = value;
            _bubble?.Node.Parent?.Destroy();
            (_bubble, _fade) = (null, null);
        }
    }

    /// <param name="thing">The element to explain. A part of it must catch the mouse.</param>
    /// <param name="isBelow">Whether to show the bubble below the element instead of above it.</param>
    public static Tooltip Put(Node thing, Words words, bool isBelow = false) => thing.Add(new Tooltip(words, isBelow));

    /// <returns>Whether the tooltip was visible.</returns>
    public bool Hide()
    {
        if (_left <= 0) return false;
        _left = 0;
        FadeTo(0, 0);
        return true;
    }

    void IHoverListener.OnHover(Pointer pointer)
    {
        _waitsForMouse = _mouse == null || _mouse == pointer.Position;
        if (!_waitsForMouse) Show();
    }

    void IHoverListener.OnLeave(Pointer pointer)
    {
        _waitsForMouse = false;
        Hide();
    }

    protected override void OnDisable()
    {
        (_left, _mouse, _waitsForMouse) = (0, null, false);
        if (_fade == null) return;
        App.Current.Tweens.Stop(_fade);
        _fade.Alpha = 0;
    }

    // Don't use a tween for this time, because tweens run faster when the player skips an animation.
    protected override void OnUpdate()
    {
        if (_left > 0 && (_left -= App.Current.Clock.RealDelta) <= 0) FadeTo(0, 0);
        var mouse = App.Current.Input.First.Position;
        if (_waitsForMouse && mouse != _mouse && _mouse != null)
        {
            _waitsForMouse = false;
            Show();
        }
        _mouse = mouse;
    }

    // The element may move while the tooltip is visible.
    protected override void OnLateUpdate()
    {
        if (_left > 0 && _bubble != null) Place(_bubble);
    }

    private void Show()
    {
        FadeTo(1, ShowDelay);
        _left = (float)(ShowDelay + Seconds);
    }

    private void FadeTo(float alpha, double after)
    {
        if (_fade == null && alpha == 0) return;
        _fade ??= PutBubble();
        App.Current.Tweens.Stop(_fade);
        _fade.AlphaTo(alpha, FadeSeconds).After(after);
    }

    private Group PutBubble()
    {
        // The element may be a row, which would arrange the bubble like its other children.
        var holder = new Node("Tip", Node).Stretch();
        holder.Add(new LayoutItem { Ignored = true });
        _bubble = Bubble.Put(holder, _words);
        (_bubble.IsBelow, _bubble.Node.Pivot) = (_isBelow, new Vector2(0.5f, _isBelow ? 1 : 0));
        return _bubble.Node.Add(new Group { Alpha = 0, CatchesInput = false });
    }

    /// <summary>Places the bubble so that its arrow points to the element. It stays within the element if it fits, otherwise within the screen.</summary>
    private void Place(Bubble bubble)
    {
        // PutBubble has given it a parent.
        var holder = bubble.Node.Parent!;
        var target = Node.Rect;
        var tip = holder.FromWorld(Node.WorldPoint(new Vector2(target.Middle.X, _isBelow ? target.Bottom : target.Top)));
        float width = bubble.Node.Width, first = holder.Rect.Left, last = holder.Rect.Right;
        if (width > last - first)
        {
            float left = holder.FromScreen(Vector2.Zero).X, right = holder.FromScreen(App.Current.Screen.Size).X;
            (first, last) = (Math.Min(left, right) + Margin, Math.Max(left, right) - Margin);
        }
        float farthest = Math.Max(0, (last - first - width) / 2), middle = (first + last) / 2;
        float x = Math.Clamp(tip.X, middle - farthest, middle + farthest);
        bubble.Arrow = 0.5f + (tip.X - x) / width;
        bubble.Node.Offset = new Vector2(x, tip.Y + (Gap + Bubble.ArrowHeight) * (_isBelow ? -1 : 1));
    }
}
