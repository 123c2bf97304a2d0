/*
 * Writes small zip files with a tree in template.json and a picture under images, and checks what
 * LevelBundle makes of them or that it rejects them.
 */
using System.IO.Compression;
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class LevelBundleTests : IDisposable
{
    private readonly Headless _game = new();

    private string Bundle => Path.Combine(_game.App.Files.DataFolder, "level.bundle");

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_bundle_is_a_tree_of_nodes_with_their_pictures()
    {
        Pack("""
            {"name":"Level","level":{},"children":[{"name":"Group 1","x":10,"y":20,"children":[{"name":"12_sky","x":5,"order":3,"picture":"sky","piece":{}}]}]}
            """, "sky");
        var level = LevelBundle.Read(Bundle).Create();
        var sky = level.Find("Group 1/12_sky")!;
        // Positions add up along the tree: 10 + 5 gives x = 15, and the missing y of the piece
        // counts as 0. The size is that of the 30 by 20 picture.
        Assert.Equal((new Vector2(15, 20), new Vector2(30, 20), 3), (sky.Position, sky.Size, sky.Order));
        Assert.Null(level.Get<Sprite>());
    }

    [Theory]
    [InlineData(null)]
    [InlineData("""{"name":"Level","piece":{}}""")]
    [InlineData("""{"name":"Level","level":{}}""")]
    [InlineData("""{"name":"Level","level":{},"piece":{},"picture":"sea"}""")]
    public void A_bundle_that_lacks_its_tree_or_a_part_of_it_or_a_picture_is_rejected(string? tree)
    {
        // The cases in turn: no template.json, no level, no piece, and a picture named sea while
        // the zip holds only sky.
        Pack(tree, "sky");
        Assert.Throws<InvalidDataException>(() => LevelBundle.Read(Bundle));
    }

    private void Pack(string? tree, string picture)
    {
        // ZipFile.Open in Create mode throws if the file already exists.
        File.Delete(Bundle);
        using var zip = ZipFile.Open(Bundle, ZipArchiveMode.Create);
        if (tree != null)
        {
            // Disposed at the end of this block, because a zip being created allows only one open
            // entry at a time.
            using var text = new StreamWriter(zip.CreateEntry("template.json").Open());
            text.Write(tree);
        }
        using var bitmap = new SKBitmap(30, 20);
        using var entry = zip.CreateEntry($"images/{picture}.png").Open();
        entry.Write(bitmap.Encode(SKEncodedImageFormat.Png, 90).ToArray());
    }
}
