namespace Twinsight.Framework.UI.Elements;

/// <summary>Fades out the content of a scroll area at its upper edge, instead of cutting it off.</summary>
internal static class ScrollVeil
{
    private const float Height = 24;

    /// <param name="color">Returns the colour behind the scroll area in the current theme.</param>
    public static void Put(ScrollArea area, Func<SKColor> color) =>
        Put(area, veil => veil.Add(new Plate { CatchesInput = false }).Themed(p => p.Fill = new Gradient(color(), color().WithAlpha(0))));

    /// <param name="ground">The background behind the scroll area.</param>
    public static void Put(ScrollArea area, Ground ground) => Put(area, veil => veil.Add(new GroundVeil(ground)));

    private static void Put(ScrollArea area, Action<Node> paint)
    {
        var node = new Node("Veil", area.Node).Stretch().Inset(Edge.Top, 0, Height);
        var fade = node.Add(new Group());
        paint(node);
        void Follow() => fade.Alpha = Math.Clamp(area.Scrolled.Y / Height, 0, 1);
        area.Moved += Follow;
        Follow();
    }
}
