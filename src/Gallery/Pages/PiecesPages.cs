using Twinsight.Game;
using Twinsight.Game.Pictavo;

namespace Twinsight.Gallery;

/// <summary>The game of picture pieces with a picture of plain shapes. It can be played.</summary>
internal static class PiecesPages
{
    [GalleryPage("pieces")]
    public static void Build(Node page)
    {
        var view = PutWindow(page, GameWindowView.Build);
        var saved = new LevelModelData(new LevelDataModel { MatchedPiecesIds = ["1-demo", "2-demo", "3-demo", "4-demo", "5-demo"] }, indexInScroll: 1, saves: null);
        var play = view.Play(DemoPuzzle.Build(), saved);
        view.Begin(play, saved, () => play.LevelData.Groups.SelectMany(static group => group.DraggablePieces));
        view.Hint.SetState(HintButtonState.Count, 2);
    }
}
