namespace Twinsight.Framework.UI.Elements;

/// <summary>Lets what is scrolled out of an area fade away at its upper edge instead of being cut off there.</summary>
internal static class ScrollVeil
{
    private const float Height = 24;

    /// <param name="color">Of what lies behind the edge, in the current theme.</param>
    public static void Put(ScrollArea area, Func<SKColor> color) =>
        Put(area, veil => veil.Add(new Plate { CatchesInput = false }).Themed(p => p.Fill = new Gradient(color(), color().WithAlpha(0))));

    /// <param name="ground">What lies behind the edge.</param>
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
