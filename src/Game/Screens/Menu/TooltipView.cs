namespace Twinsight.Game;

/// <summary>A tooltip that says why a level can't be played yet. It closes with the next click, or when the level's picture moves.</summary>
public sealed class TooltipView : Component
{
    private const float Width = 210, Margin = 12, Arrow = 9, GrowSeconds = 0.3f, Tolerance = 0.1f;

    // The lock in the middle of the picture stays visible.
    private const float AboveMiddle = 0.2f;

    private readonly Bubble _bubble;
    private Node? _place;
    private Vector2 _position;
    private Control? _focus;
    private bool _isShown;

    private TooltipView(Bubble bubble) => _bubble = bubble;

    /// <param name="window">The menu's window. The tooltip stays within it, in front of everything added before.</param>
    public static TooltipView Put(Node window, Words words)
    {
        var layer = new Node("Tooltip", window) { Active = false }.Stretch();
        var bubble = Bubble.Put(layer, words, Width);
        bubble.Node.Pivot = new Vector2(0.5f, 0);
        return layer.Add(new TooltipView(bubble));
    }

    /// <param name="place">The node at which the tooltip points. It may be reused for another level while the tooltip is open.</param>
    public void Show(Node place)
    {
        (_place, _position, _focus, _isShown) = (place, place.Position, App.Current.Input.Focus.Control, false);
        Node.Active = true;
        Node.ToFront();
        App.Current.Layout.Now(Node);
        var rect = place.Rect;
        var tip = Node.FromWorld(place.WorldPoint(rect.Middle + new Vector2(0, rect.Size.Y * AboveMiddle)));
        // If a picture is partly hidden under the bar, the tooltip points at the visible part.
        if (place.GetAbove<ScrollArea>()?.View is { } view) tip.Y = Math.Max(tip.Y, Node.FromWorld(view.WorldPoint(view.Rect.Min)).Y);
        float half = _bubble.Node.Width / 2, farthest = Math.Max(0, Node.Width / 2 - Margin - half), x = Math.Clamp(tip.X, -farthest, farthest);
        _bubble.Arrow = 0.5f + (tip.X - x) / (2 * half);
        _bubble.Node.Pivot = new Vector2(_bubble.Arrow, 0);
        _bubble.Node.Offset = tip + new Vector2(0, Arrow);
        App.Current.Tweens.Stop(_bubble.Node);
        _bubble.Node.Scale = Vector2.Zero;
        _bubble.Node.ScaleTo(1, GrowSeconds).Ease(Easing.OutCubic);
    }

    public void Hide() => Node.Active = false;

    protected override void OnLateUpdate()
    {
        var input = App.Current.Input;
        bool isGone = _place is not { IsDestroyed: false, ActiveInTree: true } || Vector2.Distance(_place.Position, _position) > Tolerance;
        // The click that opened the tooltip ends in the same frame.
        if (isGone || _isShown && (input.HasTouchEnded || input.Focus.Control != _focus)) Hide();
        _isShown = true;
    }
}
