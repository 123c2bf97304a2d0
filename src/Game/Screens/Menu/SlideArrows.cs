namespace Twinsight.Game;

/// <summary>A round button at each end of a row, which scrolls the row and is only visible while there is more in that direction.</summary>
internal sealed class SlideArrows : Component
{
    public const float Size = 48;

    private const float Seconds = 0.2f, Tolerance = 1;

    // The part of the row at the side that is completely hidden, and the maximum width of the fade.
    private const float HiddenWidth = 56, MaxFadeWidth = 128;

    private readonly ScrollArea _area;
    private readonly SimpleButton _previous, _next;
    private readonly Group? _left, _right;

    private SlideArrows(ScrollArea area, SimpleButton previous, SimpleButton next, Group? left, Group? right) =>
        (_area, _previous, _next, _left, _right) = (area, previous, next, left, right);

    /// <param name="place">A node as wide as the visible part of the row.</param>
    /// <param name="background">The background of the screen, into which the row fades below the arrows; null if the arrows are beside the row.</param>
    public static SlideArrows Put(Node place, ScrollArea area, Action previous, Action next, ScreenBackground? background = null)
    {
        var (left, right) = background == null ? default : (PutFade(place, background, Edge.Left), PutFade(place, background, Edge.Right));
        return place.Add(new SlideArrows(area, Put(place, "chevron-left", previous), Put(place, "chevron-right", next), left, right));
    }

    /// <param name="side">The distance of the arrows from the sides.</param>
    /// <param name="middle">The distance from the upper edge to the middle of the row.</param>
    /// <param name="free">The distance from the sides to the part that must be completely visible.</param>
    public void Place(float side, float middle, float free = MaxFadeWidth)
    {
        _previous.At(side, middle - Size / 2);
        _next.AtRight(side, middle - Size / 2);
        float fade = Math.Clamp(free, side + Size, MaxFadeWidth);
        _left?.Node.Inset(Edge.Left, 0, fade);
        _right?.Node.Inset(Edge.Right, 0, fade);
        Show(0);
    }

    protected override void OnStart() => Show(0);

    // The arrows depend on the scroll position and on the content, which both can change at any time.
    protected override void OnLateUpdate() => Show(Seconds);

    private static SimpleButton Put(Node place, string icon, Action move)
    {
        var arrow = Buttons.Round(place, icon);
        arrow.Button.IsPointerOnly = true;
        arrow.Subscribe(move);
        return arrow;
    }

    private static Group PutFade(Node place, ScreenBackground background, Edge edge)
    {
        var node = new Node("Fade", place).Stretch().Inset(edge, 0, MaxFadeWidth);
        node.Add(new BackgroundFade(background, edge) { OpaqueWidth = HiddenWidth });
        return node.Add(new Group());
    }

    private void Show(float seconds)
    {
        Fade(_previous, _area.Scrolled.X > Tolerance, seconds);
        Fade(_next, _area.Scrolled.X < _area.Range.X - Tolerance, seconds);
        MatchAlpha(_left, _previous.Node);
        MatchAlpha(_right, _next.Node);
    }

    private static void MatchAlpha(Group? fade, Node arrow) => fade?.Alpha = arrow.Active ? arrow.GetOrAdd<Group>().Alpha : 0;

    private static void Fade(SimpleButton arrow, bool isSeen, float seconds)
    {
        var group = arrow.Node.GetOrAdd<Group>();
        // An arrow stays visible under the mouse, because the next click would hit what is behind it.
        isSeen |= group.CatchesInput && seconds > 0 && IsUnderMouse(arrow.Node);
        if (group.CatchesInput != isSeen || seconds == 0) Fade(arrow.Node, group, isSeen, seconds);
    }

    private static bool IsUnderMouse(Node arrow) =>
        App.Current.Input is { IsUsingTouch: false } input && arrow.Rect.Contains(arrow.FromScreen(input.First.Position));

    // A separate method, because its closure is allocated in every call, even if nothing changes.
    private static void Fade(Node arrow, Group group, bool isSeen, float seconds)
    {
        group.CatchesInput = isSeen;
        App.Current.Tweens.Stop(group);
        arrow.Active = isSeen || seconds > 0;
        group.AlphaTo(isSeen ? 1 : 0, seconds).OnEnd(() => arrow.Active = isSeen);
    }
}
