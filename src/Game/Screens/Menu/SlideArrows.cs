namespace Twinsight.Game;

/// <summary>Says that a row of banners goes on beyond the edge of the screen: a round button at each end leads there, as long as there is more.</summary>
internal sealed class SlideArrows : Component
{
    private const float Seconds = 0.2f, Size = 48, Small = 0.75f, Edge = 2, Hair = 1;

    private readonly ScrollArea _area;
    private readonly SimpleButton _previous, _next;

    private SlideArrows(ScrollArea area, ScrollSnap snap)
    {
        _area = area;
        (_previous, _next) = (Put("chevron-left", snap.MoveToPreviousSlide), Put("chevron-right", snap.MoveToNextSlide));
        area.Moved += () => Show(Seconds);
    }

    public static SlideArrows Put(ScrollArea area, ScrollSnap snap) => area.Node.Add(new SlideArrows(area, snap));

    /// <param name="side">The room beside the banners that are seen as a whole: the arrows keep to it, and are smaller where there is little.</param>
    /// <param name="middle">Of the banners, from the upper edge.</param>
    public void Place(float side, float middle)
    {
        float scale = side < Size ? Small : 1, left = Math.Max(Edge, side - Edge - Size * scale) - Size * (1 - scale) / 2;
        _previous.At(left, middle - Size / 2);
        _next.AtRight(left, middle - Size / 2);
        _previous.Node.Scale = _next.Node.Scale = new Vector2(scale);
        Show(0);
    }

    /// <summary>Looks again what lies beyond the ends, after banners have come or gone.</summary>
    public void Renew() => Show(Seconds);

    protected override void OnStart() => Show(0);

    private SimpleButton Put(string icon, Action move)
    {
        var arrow = Buttons.Round(_area.Node, icon);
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
        if (group.CatchesInput == isSeen && seconds > 0) return;
        group.CatchesInput = isSeen;
        App.Current.Tweens.Stop(group);
        group.AlphaTo(isSeen ? 1 : 0, seconds);
    }
}
