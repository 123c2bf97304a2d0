using System.IO.Compression;

namespace Twinsight.Game.Pictavo;

/// <summary>Reads the file of a picture for the picture-pieces game: a zip with a tree of nodes in "template.json" and the drawings in "images/".</summary>
public static class LevelBundle
{
    private const string TreeName = "template.json";

    // Ten times the number of nodes in the largest picture.
    private const int MaxNodes = 1000;

    /// <summary>Reads a picture and decodes all its drawings, which takes long: call it on a worker thread.</summary>
    /// <exception cref="InvalidDataException">The file contains no playable picture, or some of its drawings are missing.</exception>
    public static Template Read(string file)
    {
        using var zip = ZipFile.OpenRead(file);
        var top = ReadTree(zip, file);
        var things = new List<(BundleNode Node, Vector2 Place)>();
        Collect(top, Vector2.Zero, things);
        // A picture without pieces would be finished at once.
        if (top.level == null || !things.Exists(static thing => thing.Node.piece != null))
            throw new InvalidDataException($"'{file}' has no data about its picture, or no pieces.");
        var pictures = ReadPictures(zip, things);
        // The background is the largest drawing. A piece outside it could not be placed.
        float reach = pictures.Values.Select(static picture => (float)Math.Max(picture.Width, picture.Height)).DefaultIfEmpty().Max();
        foreach (var (node, place) in things)
            if (!(Math.Abs(place.X) <= reach && Math.Abs(place.Y) <= reach))
                throw new InvalidDataException($"'{node.name}' in '{file}' is at {place}, far outside the picture.");
        return new Template(top.name, node => Build(top, node, pictures));
    }

    private static BundleNode ReadTree(ZipArchive zip, string file)
    {
        var entry = zip.GetEntry(TreeName) ?? throw new InvalidDataException($"There is no picture in '{file}'.");
        using var text = new StreamReader(entry.Open());
        return new RuntimeJsonProvider().FromJson<BundleNode>(text.ReadToEnd()) ?? throw new InvalidDataException($"The tree in '{file}' is empty.");
    }

    /// <summary>Adds a node and all nodes below it to the list. The tree comes from a server and may be invalid.</summary>
    private static void Collect(BundleNode node, Vector2 parent, List<(BundleNode Node, Vector2 Place)> things)
    {
        if (things.Count == MaxNodes) throw new InvalidDataException($"The picture's tree has more than {MaxNodes} nodes.");
        var place = parent + new Vector2(node.x, node.y);
        things.Add((node, place));
        foreach (var child in node.children) Collect(child, place, things);
    }

    private static Dictionary<string, Texture> ReadPictures(ZipArchive zip, List<(BundleNode Node, Vector2 Place)> things)
    {
        var pictures = new Dictionary<string, Texture>();
        foreach (var (node, _) in things)
        {
            if (node.picture is { } picture) Read(picture, node);
            foreach (string frame in node.effect?.frames ?? []) Read(frame, node);
        }
        return pictures;

        void Read(string name, BundleNode node)
        {
            if (pictures.ContainsKey(name)) return;
            var entry = zip.GetEntry($"images/{name}.png") ?? throw new InvalidDataException($"The picture '{name}' of '{node.name}' is missing.");
            using var bytes = new MemoryStream();
            using (var packed = entry.Open()) packed.CopyTo(bytes);
            pictures[name] = Texture.Decode(bytes.ToArray(), pixelsPerUnit: 1);
        }
    }

    private static void Build(BundleNode from, Node node, Dictionary<string, Texture> pictures)
    {
        node.LocalPosition = new Vector2(from.x, from.y);
        if (from.level != null) node.Add(new LevelInfo(from.level));
        if (from.piece != null) node.Add(new PieceInfo(from.piece));
        if (from.picture != null)
        {
            node.Order = from.order;
            node.Add(new Sprite(pictures[from.picture]));
        }
        if (from.effect is { } effect) node.Add(new RewardAnimationFX(effect, [.. effect.frames.Select(name => pictures[name])]));
        foreach (var child in from.children) Build(child, new Node(child.name, node), pictures);
    }
}
