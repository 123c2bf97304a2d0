namespace Twinsight.Game;

/// <summary>Adds effects to the page after a win while it scrolls: the rays fade, the picture shrinks as it leaves, and both ends are soft.</summary>
public sealed class WinWindowScrollHelper : Component
{
    private const float AlphaStep = 100, Softness = 24, MinScale = 0.4f;

    private readonly ScrollArea _area;
    private readonly Group _rays, _top, _bottom;
    private readonly Node _picture;
    private bool _wasLow;

    private WinWindowScrollHelper(ScrollArea area, Group rays, Node picture, Group top, Group bottom) =>
        (_area, _rays, _picture, _top, _bottom) = (area, rays, picture, top, bottom);

    /// <summary>The height of the buttons at the lower edge. The scrolled content fades out above them.</summary>
    public float ButtonsHeight
    {
        set => _bottom.Node.Inset(Edge.Bottom, 0, value + Softness);
    }

    /// <param name="background">The background of the page.</param>
    public static WinWindowScrollHelper Put(ScrollArea area, ScreenBackground background, Node rays, Node picture)
    {
        return area.Node.Add(new WinWindowScrollHelper(area, rays.GetOrAdd<Group>(), picture, PutVeil(Edge.Top), PutVeil(Edge.Bottom)));

        Group PutVeil(Edge edge)
        {
            var node = new Node("Fade", area.Node).Stretch().Inset(edge, 0, Softness);
            node.Add(new BackgroundFade(background, edge) { FadeWidth = Softness });
            return node.Add(new Group { Alpha = 0 });
        }
    }

    protected override void OnLateUpdate() => Update();

    /// <summary>Updates the effects. Call this after a change of the layout, so that the next frame doesn't show them for the old one.</summary>
    public void Update()
    {
        float scrolled = _area.Scrolled.Y, left = _area.Range.Y - scrolled;
        bool isLow = _area.Range.Y > 0 || scrolled != 0;
        // When the page no longer needs to scroll, the effects are updated once more to reset them.
        if (!isLow && !_wasLow) return;
        _wasLow = isLow;
        _top.Alpha = Math.Clamp(scrolled / AlphaStep, 0, 1);
        _bottom.Alpha = Math.Clamp(left / AlphaStep, 0, 1);
        // How far the picture's upper edge, at full size, is above that of the page.
        float height = Math.Max(1, _picture.Height), gone = _area.Node.FromWorld(_picture.Position).Y + height / 2 - _area.Node.Rect.Top;
        _rays.Alpha = 1 - Math.Clamp(gone / height, 0, 1);
        _picture.Scale = new Vector2(Math.Clamp(1 - (gone - height / 3) / height, MinScale, 1));
    }
}
