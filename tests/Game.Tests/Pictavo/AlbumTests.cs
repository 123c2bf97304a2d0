using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

/// <summary>The pictures in pieces for those who play from the album, where nothing is opened with keys.</summary>
public sealed class AlbumTests : IDisposable
{
    private readonly PiecesStage _pieces = new("library");

    private GameStage Stage => _pieces.Stage;

    private MenuBanner Card => FindCard() ?? throw new InvalidOperationException("Nothing leads to the pictures in pieces.");

    public void Dispose() => _pieces.Dispose();

    [Fact]
    public void After_the_first_stage_a_card_leads_straight_into_a_picture_and_that_back_to_the_album()
    {
        foreach (int won in new[] { 4, 8 })
        {
            Stage.Get<DefaultProgressManager>().DebugSetPlace(won);
            _pieces.GoToMenu();
            Assert.Equal(won > 5, FindCard() != null);
        }
        Assert.Equal(("Play", false), (WordsOf(Card.Button), HasFinished()));
        Stage.Press(Card.Button);
        _pieces.WaitForPieces();
        _pieces.Place(_pieces.Play.LevelData.Groups[0].DraggablePieces[0]);
        Stage.Game.Type(Key.Escape);
        _pieces.WaitFor("MainScreenLibrary");
        Stage.Game.StepSeconds(1);

        // What was placed is there the next time.
        Assert.Equal("Continue", WordsOf(Card.Button));
        Stage.Press(Card.Button);
        _pieces.WaitForPieces();
        Assert.Equal(1, _pieces.Play.PlacedCount);
        _pieces.Finish();
        _pieces.WaitFor("WinScreenPaintpair");
        Stage.Game.StepSeconds(2);
        // No keys hang at its corner.
        Assert.Empty(Stage.Game.Find("Safe/Picture").Children);
        Stage.Game.Tap("Menu");
        _pieces.WaitFor("MainScreenLibrary");
        Stage.Game.StepSeconds(1);

        Assert.Equal(("Play", true), (WordsOf(Card.Button), HasFinished()));
        var finished = Stage.Game.Find("Foot/Finished");
        Stage.Game.Hover(finished.ToScreen(finished.Rect.Middle));
        Stage.Game.StepSeconds(1);
        Assert.True(IsExplained());
        Stage.Game.Tap("Finished");
        Stage.Game.StepSeconds(2);
        Assert.Equal("FinishedPictures", Stage.Screen);
        Stage.Game.Hover(Vector2.One);
        Stage.Game.Type(Key.Escape);
        _pieces.WaitFor("MainScreenLibrary");
        // The mouse has left it meanwhile.
        Assert.False(IsExplained());

        bool IsExplained() => Card.Node.GetBelow<Bubble>()?.Node.Get<Group>() is { Alpha: > 0 };
    }

    private MenuBanner? FindCard() => Stage.All<MenuBanner>().Find(static banner => banner.Title.Content == "Pictures from pieces" && banner.Node.ActiveInTree);

    private static string? WordsOf(SimpleButton button) => button.Node.GetBelow<Text>()?.Content;

    private bool HasFinished() => Card.Node.AllBelow<SimpleButton>().Exists(static button => button.Node.Name == "Finished");
}
