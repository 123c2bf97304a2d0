using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class PlayTests : IDisposable
{
    private readonly PiecesStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void All_pictures_can_be_completed_by_dragging()
    {
        for (int picture = 1; picture <= 4; picture++)
        {
            _stage.Open();
            while (_stage.Play.CurrentGroup != null)
            {
                _stage.PlaceGroup();
                _stage.Game.StepSeconds(1.6);
            }
            Assert.Equal(picture, _stage.Completed);
            _stage.WaitFor("WinScreenPaintpair");
            _stage.Game.StepSeconds(1);
            _stage.Game.Tap("Next");
            _stage.WaitFor("MainScreen");
        }
    }
}
