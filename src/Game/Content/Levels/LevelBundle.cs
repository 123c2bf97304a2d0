/*
 * Turns a zip archive into a Template in two passes over the same node tree. Read parses the tree
 * and lets ReadPictures decode the drawings it names into a dictionary; the Template gets a
 * callback to Build, which fills a node and its descendants from that dictionary. Build opens no
 * file, so it can run after the archive is closed.
 */
using System.IO.Compression;
using Twinsight.Game.Pictavo;

namespace Twinsight.Game;

/// <summary>The file of a picture-pieces picture: a zip with the tree of its nodes in "template.json", and the drawings that they show in "images/".</summary>
public static class LevelBundle
{
    private const string TreeName = "template.json";

    /// <summary>Reads all drawings, so it belongs beside the main thread; null when the file holds no tree.</summary>
    public static Template? Read(string file)
    {
        using var zip = ZipFile.OpenRead(file);
        if (zip.GetEntry(TreeName) is not { } entry) return null;
        using var text = new StreamReader(entry.Open());
        var top = new RuntimeJsonProvider().FromJson<BundleNode>(text.ReadToEnd()) ?? throw new InvalidDataException($"The tree in '{file}' is empty.");
        var pictures = new Dictionary<string, Texture>();
        ReadPictures(zip, top, pictures);
        return new Template(top.name, node => Build(top, node, pictures));
    }

    /// <summary>
    /// Walks the node, then its children. One missing drawing fails the whole read, before the
    /// Template exists.
    /// </summary>
    private static void ReadPictures(ZipArchive zip, BundleNode node, Dictionary<string, Texture> pictures)
    {
        if (node.picture is { } picture) Read(picture);
        foreach (string frame in node.effect?.frames ?? []) Read(frame);
        foreach (var child in node.children) ReadPictures(zip, child, pictures);

        void Read(string name)
        {
            // Nodes share drawings: if three nodes name "star", it is decoded once and all three
            // use that Texture.
            if (pictures.ContainsKey(name)) return;
            var entry = zip.GetEntry($"images/{name}.png") ?? throw new InvalidDataException($"The picture '{name}' of '{node.name}' is missing.");
            using var bytes = new MemoryStream();
            using (var packed = entry.Open()) packed.CopyTo(bytes);
            pictures[name] = Texture.Decode(bytes.ToArray(), pixelsPerUnit: 1);
        }
    }

    /// <summary>
    /// Looks drawings up without a check, so ReadPictures must collect each name used here, or the
    /// indexer throws.
    /// </summary>
    private static void Build(BundleNode from, Node node, Dictionary<string, Texture> pictures)
    {
        node.LocalPosition = new Vector2(from.x, from.y);
        if (from.level != null) node.Add(new LevelInfo(from.level));
        if (from.piece != null) node.Add(new PieceInfo(from.piece));
        if (from.picture != null)
        {
            // A node without a picture ignores its order value.
            node.Order = from.order;
            node.Add(new Sprite(pictures[from.picture]));
        }
        if (from.effect is { } effect) node.Add(new RewardAnimationFX(effect, [.. effect.frames.Select(name => pictures[name])]));
        foreach (var child in from.children) Build(child, new Node(child.name, node), pictures);
    }
}
