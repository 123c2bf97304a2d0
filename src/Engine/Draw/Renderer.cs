using System.Numerics;
using SkiaSharp;

namespace Twinsight.Engine;

/// <summary>Draws the tree: gathers what is visible into one ordered list, then plays it for each camera and for the overlay.</summary>
/// <remarks>The lists are kept from frame to frame, so drawing allocates nothing.</remarks>
public sealed class Renderer
{
    private readonly List<DrawItem> _items = [];
    private readonly List<(Mask Mask, int Outer)> _clips = [];
    private readonly List<Camera> _cameras = [];

    /// <summary>What is visible, from back to front, as of the last <see cref="Gather"/>.</summary>
    internal IReadOnlyList<DrawItem> Items => _items;

    internal void Draw(SKCanvas canvas, App app)
    {
        Gather(app.Root);
        var screen = app.Screen.Size;
        canvas.Clear(SKColors.Black);
        foreach (var camera in _cameras)
        {
            if (camera.Background.Alpha > 0) canvas.DrawColor(camera.Background);
            Play(canvas, camera.View(screen), screen.Y, camera);
        }
        Play(canvas, Matrix3x2.Identity, screen.Y, null);
        canvas.ResetMatrix();
    }

    /// <summary>The cameras that draw, in their order.</summary>
    internal IReadOnlyList<Camera> Cameras => _cameras;

    /// <summary>Lists everything visible in the order of drawing.</summary>
    internal void Gather(Node root)
    {
        _items.Clear();
        _clips.Clear();
        _cameras.Clear();
        Gather(root, null, 0, 0, -1, 1);
        _items.Sort(DrawItem.Compare);
        _cameras.Sort(static (a, b) => a.Turn.CompareTo(b.Turn));
    }

    private void Gather(Node node, Canvas? canvas, int order, float depth, int clip, float alpha)
    {
        if (!node.ActiveInTree && node.Parent != null) return;
        if (node.Group is { IsWorking: true } group) alpha *= group.Alpha;
        if (alpha <= 0) return;
        if (canvas == null && node.Canvas is { IsWorking: true } root) (canvas, depth) = (root, node.Depth);
        if (node.Order is { } own) order = own;
        if (node.Camera is { IsWorking: true } camera) _cameras.Add(camera);
        if (node.Graphic is { IsWorking: true } graphic)
            _items.Add(new DrawItem(graphic, canvas, order, canvas == null ? node.Depth : depth, _items.Count, clip, alpha));
        if (node.Mask is { IsWorking: true } mask)
        {
            _clips.Add((mask, clip));
            clip = _clips.Count - 1;
        }
        foreach (var child in node.ChildList) Gather(child, canvas, order, depth, clip, alpha);
    }

    private void Play(SKCanvas canvas, Matrix3x2 view, float height, Camera? camera)
    {
        // Pixels go down, the world goes up.
        view *= new Matrix3x2(1, 0, 0, -1, 0, height);
        int clip = -1, bare = canvas.Save();
        var focus = App.Current.Input.Focus;
        var ringed = focus.Ringed;
        foreach (ref readonly var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_items))
        {
            var graphic = item.Graphic;
            if (camera == null ? !item.IsOverlay : item.IsOverlay || (camera.Sees & graphic.Node.LayerBit) == 0) continue;
            if (item.Canvas is { Camera: { } bound } && bound != camera) continue;
            if (item.Clip != clip)
            {
                canvas.RestoreToCount(bare);
                bare = canvas.Save();
                clip = item.Clip;
                ClipBy(canvas, clip, view);
            }
            canvas.SetMatrix(Place(graphic.Node, view));
            graphic.Draw(canvas, graphic.Node.Size, item.Alpha);
            if (graphic == ringed) focus.DrawRing(canvas, graphic.Node.Size);
        }
        canvas.RestoreToCount(bare);
    }

    private void ClipBy(SKCanvas canvas, int index, in Matrix3x2 view)
    {
        for (; index >= 0; index = _clips[index].Outer)
        {
            var mask = _clips[index].Mask;
            canvas.SetMatrix(Place(mask.Node, view));
            mask.Clip(canvas, mask.Node.Size);
        }
    }

    /// <summary>Whether the masks that an item stands in let a point of the world show.</summary>
    internal bool Shows(in DrawItem item, Vector2 point)
    {
        for (int index = item.Clip; index >= 0; index = _clips[index].Outer)
        {
            var mask = _clips[index].Mask;
            if (!mask.Contains(mask.Node.FromWorld(point))) return false;
        }
        return true;
    }

    /// <summary>From the upper left corner of a node, y downwards, to pixels.</summary>
    private static SKMatrix Place(Node node, in Matrix3x2 view)
    {
        var size = node.Size;
        var m = new Matrix3x2(1, 0, 0, -1, -node.Pivot.X * size.X, (1 - node.Pivot.Y) * size.Y) * node.ToWorld * view;
        return new SKMatrix(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
    }
}
