using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>A painted picture of the picture-pieces game: the tree of its nodes, and the drawings that they show.</summary>
public sealed record PiecePicture(BundleNode Top, IReadOnlyDictionary<string, SKBitmap> Images)
{
    /// <summary>The whole picture in pixels.</summary>
    public static readonly SKRectI Canvas = new(0, 0, 1000, 1400);

    /// <param name="work">Limits the number of cores and can cancel the work; by default, all cores are used.</param>
    public static PiecePicture Paint(Scene scene, ParallelOptions? work = null)
    {
        work ??= new ParallelOptions();
        using var painter = new Painter(scene, work);
        var layers = new PartLayers[scene.Parts.Count];
        SKBitmap? background = null;
        try
        {
            painter.Preload();
            Parallel.For(-1, layers.Length, work, i =>
            {
                if (i >= 0) layers[i] = PartLayers.Paint(painter, scene.Parts[i], [.. scene.Puts.Where(put => put.Part == i)]);
                else background = painter.Paint(Canvas, scene.Puts.Where(put => put.Part < 0));
            });
        }
        catch (AggregateException e) when (e.Flatten().InnerExceptions[0] is InvalidDataException fault)
        {
            throw new InvalidDataException(fault.Message, fault);
        }
        var tree = new PictureTree(scene);
        tree.AddBackground(background ?? throw new InvalidOperationException("the background was not painted"));
        foreach (var part in layers) tree.Add(part);
        return new PiecePicture(tree.Top, tree.Images);
    }

    /// <summary>Returns the steps of the story in order, each with its pieces and effects.</summary>
    public IEnumerable<BundleNode> Groups() => Top.children.Where(node => node.name.StartsWith("Group ", StringComparison.Ordinal));

    /// <summary>Whether the player puts this child of a group into the picture. Other children appear by themselves.</summary>
    public static bool IsPiece(BundleNode slot) => !slot.name.Contains("fx", StringComparison.OrdinalIgnoreCase);

    /// <summary>Whether the children of a node are the line drawings of a step.</summary>
    public static bool IsLines(BundleNode node) => node.name.StartsWith("Line ", StringComparison.Ordinal);

    /// <summary>Returns all nodes that have a drawing, with their position in the picture, from back to front.</summary>
    public IEnumerable<(BundleNode Node, BundleNode Parent, SKRectI Box)> DrawnNodes() => DrawnNodes(Top, Top, 0, 0).OrderBy(d => d.Node.order);

    private IEnumerable<(BundleNode Node, BundleNode Parent, SKRectI Box)> DrawnNodes(BundleNode node, BundleNode parent, float x, float y)
    {
        x += node.x;
        y += node.y;
        if (node.picture is { } name)
        {
            var picture = Images[name];
            yield return (node, parent, SKRectI.Create(
                (int)MathF.Round(Canvas.MidX + x - picture.Width / 2f), (int)MathF.Round(Canvas.Bottom - y - picture.Height / 2f), picture.Width,
                picture.Height));
        }
        foreach (var child in node.children)
            foreach (var drawn in DrawnNodes(child, node, x, y)) yield return drawn;
    }

    /// <summary>Draws the picture as the game shows it, with some of its nodes.</summary>
    /// <param name="isShown">Returns whether to draw a node. Receives the node and its parent.</param>
    public SKBitmap Compose(Func<BundleNode, BundleNode, bool> isShown)
    {
        var whole = new SKBitmap(new SKImageInfo(Canvas.Width, Canvas.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(whole);
        foreach (var (node, parent, box) in DrawnNodes())
            // DrawnNodes only returns nodes that have a picture.
            if (isShown(node, parent)) canvas.DrawBitmap(Images[node.picture!], box.Left, box.Top, SKSamplingOptions.Default);
        return whole;
    }
}
