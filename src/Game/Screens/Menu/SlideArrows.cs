namespace Twinsight.Game;

/// <summary>Says that a row goes on beyond the edge of the screen: a round button at each end leads there, as long as there is more.</summary>
internal sealed class SlideArrows : Component
{
    private const float Seconds = 0.2f, Size = 48, Small = 0.75f, Edge = 2, Hair = 1;

    private readonly ScrollArea _area;
    private readonly SimpleButton _previous, _next;

    private SlideArrows(ScrollArea area, SimpleButton previous, SimpleButton next) => (_area, _previous, _next) = (area, previous, next);

    /// <param name="place">As wide as what is seen of the row.</param>
    public static SlideArrows Put(Node place, ScrollArea area, Action previous, Action next) =>
        place.Add(new SlideArrows(area, Put(place, "chevron-left", previous), Put(place, "chevron-right", next)));

    /// <param name="side">The room beside what is seen as a whole: the arrows keep to it, and are smaller where there is little.</param>
    /// <param name="middle">Of the row, from the upper edge.</param>
    public void Place(float side, float middle)
    {
        float scale = side < Size ? Small : 1, left = Math.Max(Edge, side - Edge - Size * scale) - Size * (1 - scale) / 2;
        _previous.At(left, middle - Size / 2);
        _next.AtRight(left, middle - Size / 2);
        _previous.Node.Scale = _next.Node.Scale = new Vector2(scale);
        Show(0);
    }

    protected override void OnStart() => Show(0);

    // The row moves, and what is in it comes and goes.
    protected override void OnLateUpdate() => Show(Seconds);

    private static SimpleButton Put(Node place, string icon, Action move)
    {
        var arrow = Buttons.Round(place, icon);
        arrow.Button.IsForPointers = true;
        arrow.Subscribe(move);
        return arrow;
    }

    private void Show(float seconds)
    {
        Fade(_previous, _area.Scrolled.X > Hair, seconds);
        Fade(_next, _area.Scrolled.X < _area.Range.X - Hair, seconds);
    }

    private static void Fade(SimpleButton arrow, bool isSeen, float seconds)
    {
        var group = arrow.Node.Need<Group>();
        // It does not vanish under the mouse: the next click would take what lies there.
        isSeen |= group.CatchesInput && seconds > 0 && IsPointed(arrow.Node);
        if (group.CatchesInput != isSeen || seconds == 0) Fade(arrow.Node, group, isSeen, seconds);
    }

    private static bool IsPointed(Node arrow) =>
        App.Current.Input is { IsByFinger: false } input && arrow.Rect.Contains(arrow.FromScreen(input.First.Position));

    // By itself, because what is done at the end is allocated whenever its method is called.
    private static void Fade(Node arrow, Group group, bool isSeen, float seconds)
    {
        group.CatchesInput = isSeen;
        App.Current.Tweens.Stop(group);
        arrow.Active = isSeen || seconds > 0;
        group.AlphaTo(isSeen ? 1 : 0, seconds).OnEnd(() => arrow.Active = isSeen);
    }
}
