/*
 * Paints each picture source that lies beside the tests, packs it as a bundle and plays them all
 * in one game by dragging the pieces.
 */
using Twinsight.Workshop.Pieces;
using Scene = Twinsight.Workshop.Levels.Scene;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class DrawnPicturesTests
{
    [Fact]
    public void Every_drawn_picture_can_be_completed_by_dragging()
    {
        var pictures = PictureList.Read(Path.Combine(AppContext.BaseDirectory, "pieces"))
            .ConvertAll(static source => PictureBundle.Write(PiecePicture.Paint(Scene.Read(source))));
        Assert.Equal(12, pictures.Count);
        using var stage = new PiecesStage(pictures: pictures);
        for (int picture = 1; picture <= pictures.Count; picture++)
        {
            // Open takes the next picture that is not completed, so the count must rise by one
            // each round.
            stage.Open();
            stage.Finish();
            Assert.Equal(picture, stage.Completed);
        }
    }
}
