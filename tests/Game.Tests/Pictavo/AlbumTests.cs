using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

/// <summary>The pictures in pieces for those who play from the album or one level after the other, where nothing is opened with keys.</summary>
public sealed class AlbumTests : IDisposable
{
    private PiecesStage? _begun;

    private PiecesStage Pieces => _begun ??= new PiecesStage("library");

    private GameStage Stage => Pieces.Stage;

    private MenuBanner Card => FindCard() ?? throw new InvalidOperationException("Nothing leads to the pictures in pieces.");

    public void Dispose() => _begun?.Dispose();

    [Theory]
    [InlineData("library", "MainScreenLibrary")]
    [InlineData("classic", "MainScreen")]
    public void From_the_first_visit_on_a_card_leads_straight_into_a_picture_and_that_back_to_the_menu(string menu, string home)
    {
        _begun = new PiecesStage(menu);
        Pieces.GoToMenu();
        Assert.Equal("Play", WordsOf(Card.Button));
        Stage.Press(Card.Button);
        Pieces.WaitForPieces();
        Pieces.Place(Pieces.Play.LevelData.Groups[0].DraggablePieces[0]);
        Stage.Game.Type(Key.Escape);
        Pieces.WaitFor(home);
        Stage.Game.StepSeconds(1);

        // What was placed is seen on the card, and there the next time.
        Assert.Equal(SKColors.Coral, ColorAt((Texture)Card.Art.GetBelow<Print>()!.Image.Picture!, 180, 950)); // the card shows a picture
        Assert.Equal("Continue", WordsOf(Card.Button));
        Stage.Press(Card.Button);
        Pieces.WaitForPieces();
        Assert.Equal(1, Pieces.Play.PlacedCount);
        Pieces.Finish();
        Pieces.WaitFor("WinScreenPaintpair");
        Stage.Game.StepSeconds(2);
        // No keys hang at its corner.
        Assert.Empty(Stage.Game.Find("Safe/Picture").Children);
        Stage.Game.Tap("Next");
        Pieces.WaitFor(home);
        Stage.Game.StepSeconds(1);
        Assert.Equal("Play", WordsOf(Card.Button));
    }

    [Theory]
    [InlineData("", false, false, false)]
    [InlineData("5-t", true, false, false)]
    [InlineData("5-t 6-t", true, true, true)]
    [InlineData("5-t 6-t 1-t 2-t 3-t 4-t", true, true, true)]
    public void A_begun_picture_shows_what_is_placed_and_what_comes_with_that(string placed, bool hasFirst, bool hasSecond, bool hasGlow)
    {
        string file = Path.Combine(Stage.Folder, "picture.bundle");
        File.WriteAllBytes(file, SmallPictures.Pack(SmallPictures.Picture()));
        using var picture = BegunPicture.Paint(file, placed.Split(' '), 240)!; // the file holds one
        Assert.Equal((240, 336), (picture.Width, picture.Height));
        Assert.Equal((hasFirst, hasSecond, hasGlow), (IsThere(180, 950), IsThere(300, 1080), IsThere(0, 200)));
        // The lines of what comes next, as long as something does.
        Assert.Equal(placed.Length < 20, IsThere(0, 700));

        bool IsThere(float x, float y) => ColorAt(picture, x, y) == SKColors.Coral;
    }

    /// <summary>What is seen at a place of a picture that is 1000 wide, from the middle of its foot.</summary>
    private static SKColor ColorAt(Texture picture, float x, float y)
    {
        using var pixels = SKBitmap.FromImage(picture.Image);
        return pixels.GetPixel((int)((x + 500) * 0.24f), (int)((1400 - y) * 0.24f));
    }

    private MenuBanner? FindCard() => Stage.All<MenuBanner>().Find(static banner => banner.Title.Content == "Pictures from pieces" && banner.Node.ActiveInTree);

    private static string? WordsOf(SimpleButton button) => button.Node.GetBelow<Text>()?.Content;
}
