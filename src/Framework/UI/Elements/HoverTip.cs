namespace Twinsight.Framework.UI.Elements;

/// <summary>A bubble with a few words about a thing. It comes when the mouse rests on the thing, and goes with it or when it was read.</summary>
public sealed class HoverTip : Component, IHoverListener
{
    private const double Patience = 0.3, FadeSeconds = 0.2, Seconds = 7;

    private readonly float _width, _above;
    private Group? _bubble;
    private Words _words;
    private float _left;

    private HoverTip(Words words, float width, float above) => (_words, _width, _above) = (words, width, above);

    /// <summary>What it says from the next time on.</summary>
    public Words Words
    {
        set
        {
            _words = value;
            _bubble?.Node.Parent?.Destroy();
            _bubble = null;
        }
    }

    /// <param name="thing">Something of it has to catch the mouse.</param>
    /// <param name="width">In which the words break into lines; 0 for one line.</param>
    /// <param name="above">From the thing's upper edge to the bubble's arrow.</param>
    public static HoverTip Put(Node thing, Words words, float width = 0, float above = 3) => thing.Add(new HoverTip(words, width, above));

    /// <summary>Comes by itself.</summary>
    public void Show(double after)
    {
        FadeTo(1, after);
        _left = (float)(after + Seconds);
    }

    void IHoverListener.OnHover(Pointer pointer) => Show(Patience);

    void IHoverListener.OnLeave(Pointer pointer) => FadeTo(0, 0);

    // Not with a tween: nobody reads faster because a feast is cut short.
    protected override void OnUpdate()
    {
        if (_left > 0 && (_left -= App.Current.Clock.RealDelta) <= 0) FadeTo(0, 0);
    }

    // Nobody hears of a mouse that leaves meanwhile.
    protected override void OnDisable()
    {
        if (_bubble == null) return;
        App.Current.Tweens.Stop(_bubble);
        (_bubble.Alpha, _left) = (0, 0);
    }

    private void FadeTo(float alpha, double after)
    {
        if (_bubble == null && alpha == 0) return;
        _bubble ??= PutBubble();
        App.Current.Tweens.Stop(_bubble);
        _bubble.AlphaTo(alpha, FadeSeconds).After(after);
    }

    private Group PutBubble()
    {
        // The thing may be a row, in which the bubble has no place.
        var holder = new Node("Tip", Node).Stretch();
        holder.Add(new LayoutItem { Ignored = true });
        var node = Bubble.Put(holder, _words, _width).Node;
        (node.Anchor, node.Pivot, node.Offset) = (new Vector2(0.5f, 1), new Vector2(0.5f, 0), new Vector2(0, _above + Bubble.ArrowHeight));
        return node.Add(new Group { Alpha = 0, CatchesInput = false });
    }
}
