/*
 * Checks that saved picture progress can be wiped and that a picture piece can be shown again
 * after it was hidden.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Extras.Tests;

public sealed class PictureTests : IDisposable
{
    private readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_progress_of_all_pictures_can_be_deleted()
    {
        var saves = new LevelDataProvider();
        foreach (int id in new[] { 1, 2, 30 }) saves.SaveLevelData(new LevelDataModel { Id = id, PiecesCount = 4, MatchedPiecesIds = ["1-a"] });
        saves.ClearAllLevelsData();
        // A new provider shows that the stored data is gone, and the old one that it doesn't still
        // hold the progress in memory.
        Assert.All(new[] { 1, 2, 30 }, id => Assert.Equal((0, 0f), (new LevelDataProvider().GetLevelData(id).PiecesCount, saves.GetLevelData(id).Progress)));
    }

    [Fact]
    public void An_emptied_place_can_be_filled_again()
    {
        var sprite = new Node("Place").Add(new Sprite());
        var place = sprite.Node.Add(new OriginalPiece(sprite));
        place.Show(1);
        // Slightly longer than the fade of one second, so that it has ended before the next one
        // starts.
        _game.StepSeconds(1.1);
        place.Hide(1);
        _game.StepSeconds(1.1);
        Assert.False(sprite.Enabled);
        place.Show(1);
        _game.StepSeconds(1.1);
        // Hiding disabled the sprite, so showing it must enable it again as well as restore its
        // full opacity.
        Assert.Equal((true, (byte)255), (sprite.Enabled, sprite.Color.Alpha));
    }
}
