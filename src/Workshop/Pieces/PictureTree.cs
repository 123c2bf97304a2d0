/*
 * Builds the node tree of a picture and, alongside it, a dictionary of drawings keyed by the names
 * that the nodes refer to. The constructor lays out the containers; AddBackground and then Add,
 * called once per part from back to front, fill them. Both end in AddNode, which takes the next
 * number from one shared counter, so the order of calls decides what covers what.
 */
using Twinsight.Framework.Net.ContentSystem;
using Twinsight.Workshop.Levels;

namespace Twinsight.Workshop.Pieces;

/// <summary>Builds the nodes of a picture, whose names tell the game what each of them is.</summary>
internal sealed class PictureTree
{
    private const int Year = 2026;

    // The frame of a finished picture has order 1.
    private const int BackgroundOrder = 2;

    private readonly int _number;
    private readonly BundleNode _background = new() { name = "Background" }, _lines = new() { name = "Lines" }, _rewards = new() { name = "Additional" };
    private readonly SortedDictionary<int, BundleNode> _groups = [];
    private int _order = BackgroundOrder;

    public PictureTree(Scene scene)
    {
        _number = scene.Number;
        Top = new BundleNode { name = scene.Name, level = new BundleInfo { number = scene.Number, date = Year, artist = "workshop", name = scene.Name } };
        // Steps 3, 0, 1, 3 give the groups 1 and 3. Add looks a part's group up here, so a part
        // that is no reward needs a positive step.
        foreach (int step in scene.Parts.Where(part => part.Step > 0).Select(part => part.Step).Distinct().Order())
        {
            _groups[step] = new BundleNode { name = $"Group {step}" };
            // Add finds this node again by "Line " plus the group's name, so both names must
            // change together.
            _lines.children.Add(new BundleNode { name = $"Line Group {step}" });
        }
        Top.children.AddRange([_background, _lines, .. _groups.Values, _rewards]);
    }

    public BundleNode Top { get; }

    public Dictionary<string, SKBitmap> Images { get; } = [];

    public void AddBackground(SKBitmap picture) => AddNode(_background, "background", new Layer(PiecePicture.Canvas, picture));

    /// <summary>Adds a part in front of the earlier ones.</summary>
    public void Add(PartLayers layers)
    {
        var part = layers.Part;
        if (part.Kind == PartKind.Reward)
        {
            // The shadow goes first to get the lower order, which puts it behind its part.
            if (layers.Shadow != null) AddNode(_rewards, part.Name + "-shadow", layers.Shadow).effect = new BundleEffect { fade = true, showSeconds = 1 };
            AddNode(_rewards, part.Name, layers.Whole).effect = part.Alive;
            return;
        }
        var group = _groups[part.Step];
        // A shadow appears when its step is finished, like the step's other effects, and disappears together with its part.
        if (layers.Shadow != null) AddSlot(group, part.Name + "-shadow", layers.Shadow, true).effect = part.Alive is { gone: true } gone ? gone : null;
        if (layers.Lines != null) AddNode(_lines.children.Single(line => line.name == "Line " + group.name), part.Name + "-lines", layers.Lines);
        AddSlot(group, part.Name, layers.Whole, part.Kind == PartKind.Effect).effect = part.Alive;
    }

    private BundleNode AddSlot(BundleNode group, string name, Layer layer, bool isEffect)
    {
        var slot = AddNode(group, name, layer);
        // The order is known only now. With order 5, "tree" becomes "5_tree", or "5_tree_fx" for
        // an effect, which PiecePicture.IsPiece rejects by its "fx". The picture keeps the plain
        // name, its key in Images.
        slot.name = $"{slot.order}_{name}{(isEffect ? "_fx" : "")}";
        slot.piece = new BundlePiece { number = _number, idByTime = "-" + name };
        return slot;
    }

    private BundleNode AddNode(BundleNode parent, string name, Layer layer)
    {
        // Throws on a repeated name, so part names must be unique within a scene.
        Images.Add(name, layer.Picture);
        var node = new BundleNode
        {
            name = name,
            picture = name,
            order = _order++,
            // Measured upwards from the middle of the lower edge.
            x = layer.Box.Left + layer.Box.Width / 2f - PiecePicture.Canvas.MidX,
            y = PiecePicture.Canvas.Bottom - layer.Box.Top - layer.Box.Height / 2f,
        };
        parent.children.Add(node);
        return node;
    }
}
