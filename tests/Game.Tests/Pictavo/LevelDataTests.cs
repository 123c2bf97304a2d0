/*
 * Packs a small picture, reads it back as nodes and checks the groups and pieces that
 * LevelData.Parse derives from them.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class LevelDataTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_groups_and_pieces_of_a_picture_follow_from_the_names_of_its_nodes()
    {
        var level = Read(SmallPictures.CreatePicture());
        var data = LevelData.Parse(level, new PieceEvents());
        // Groups are ordered by number, not by text, which would put 10 before 2. Group 3 holds
        // only glows and is missing.
        Assert.Equal([1, 2, 10], data.Groups.Select(static group => group.Number));
        // A glow is not a piece. A group that contains only glows would block the others.
        Assert.Equal((SmallPictures.Pieces, SmallPictures.Pieces + 4), (data.PuzzleCount, data.Pieces.Count));
        Assert.Equal(["5-t", "6-t"], data.Groups[0].DraggablePieces.Select(static piece => piece.Id));
        Assert.Equal([5, 6], data.Groups[0].DraggablePieces.Select(static piece => piece.LayerOrder));
        Assert.Equal(new Vector2(1000, 1400), data.Size);
        // The group that was left out is still drawn: its sprite stays enabled.
        Assert.True(level.Find("Group 3/1_only_fx")?.Get<Sprite>()?.Enabled);
        Assert.Equal("000072026ab", level.Get<LevelInfo>()?.Cid);
    }

    [Fact]
    public void A_piece_without_a_drawing_is_left_out()
    {
        var picture = SmallPictures.CreatePicture();
        // Only the drawing is removed; the node and its name stay, so the name alone does not make
        // a piece.
        picture.children[2].children[0].picture = null;
        Assert.Equal(SmallPictures.Pieces - 1, LevelData.Parse(Read(picture), new PieceEvents()).PuzzleCount);
    }

    private Node Read(BundleNode picture)
    {
        // Goes through a real file, so the nodes are built the same way as those of a downloaded
        // picture.
        string file = Path.Combine(_game.App.Files.DataFolder, "small.bundle");
        File.WriteAllBytes(file, SmallPictures.Pack(picture));
        return LevelBundle.Read(file).Create();
    }
}
