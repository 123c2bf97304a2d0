namespace Twinsight.Engine;

/// <summary>Finds the node under a point of the screen. Nodes that are drawn later are hit first.</summary>
internal static class HitTest
{
    /// <summary>Returns the frontmost node that receives input at a point, or null.</summary>
    public static Node? At(App app, Vector2 point)
    {
        app.Renderer.Gather(app.Root);
        return AtWithoutUpdate(app, point);
    }

    /// <summary>Does the same as <see cref="At"/>, but faster; only valid while the tree hasn't changed since the renderer last read it.</summary>
    public static Node? AtWithoutUpdate(App app, Vector2 point)
    {
        if (FindFront(app.Renderer, point, null) is { } overlay) return overlay;
        var cameras = app.Renderer.Cameras;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            if (cameras[i].FillsScreen && Matrix3x2.Invert(cameras[i].View(app.Screen.Size), out var back)
                && FindFront(app.Renderer, Vector2.Transform(point, back), cameras[i]) is { } seen)
                return seen;
        }
        return null;
    }

    private static Node? FindFront(Renderer renderer, Vector2 world, Camera? camera)
    {
        var items = renderer.Items;
        for (int i = items.Count - 1; i >= 0; i--)
        {
            var item = items[i];
            var graphic = item.Graphic;
            if (!graphic.CatchesInput || !item.IsDrawnBy(camera)) continue;
            if (!Matrix3x2.Invert(graphic.Node.ToWorld, out var back) || !graphic.Hits(Vector2.Transform(world, back))) continue;
            if (renderer.Shows(item, world) && CanReceiveInput(graphic.Node)) return graphic.Node;
        }
        return null;
    }

    private static bool CanReceiveInput(Node? node)
    {
        for (; node != null; node = node.Parent)
            if (node.Group is { IsActive: true, CatchesInput: false } || node.Get<InputGate>() is { Enabled: false }) return false;
        return true;
    }
}
