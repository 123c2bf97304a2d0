namespace Twinsight.Framework.UI.Elements;

/// <summary>Fades out the content of a scroll area at its upper edge, instead of cutting it off.</summary>
internal static class ScrollEdgeFade
{
    private const float Height = 24;

    /// <param name="color">Returns the colour behind the scroll area in the current theme.</param>
    public static void Put(ScrollArea area, Func<SKColor> color) =>
        Put(area, strip => strip.Add(new Plate { CatchesInput = false }).Themed(p => p.Fill = new Gradient(color(), color().WithAlpha(0))));

    /// <param name="background">The background behind the scroll area.</param>
    public static void Put(ScrollArea area, ScreenBackground background) => Put(area, strip => strip.Add(new BackgroundFade(background)));

    private static void Put(ScrollArea area, Action<Node> paint)
    {
        var node = new Node("Fade", area.Node).Stretch().Inset(Edge.Top, 0, Height);
        var fade = node.Add(new Group());
        paint(node);
        void Follow() => fade.Alpha = Math.Clamp(area.Scrolled.Y / Height, 0, 1);
        area.Moved += Follow;
        Follow();
    }
}
