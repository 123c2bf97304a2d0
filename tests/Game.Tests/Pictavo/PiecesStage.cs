using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

/// <summary>Runs the whole game with some pictures for the game of picture pieces, and drags the pieces.</summary>
internal sealed class PiecesStage : IDisposable
{
    /// <param name="pictures">The pictures that the server delivers; null for tiny ones.</param>
    public PiecesStage(string menu = "art", IReadOnlyList<byte[]>? pictures = null)
    {
        Stage = new GameStage();
        SmallPictures.Serve(Stage.Server, pictures);
        Stage.Menu = menu;
        Stage.Start();
    }

    /// <summary>Uses a game that is already running.</summary>
    public PiecesStage(GameStage stage) => Stage = stage;

    public GameStage Stage { get; }

    public Headless Game => Stage.Game;

    public GameWindowView View => Stage.Get<WindowsManager>().GetController<GameWindowController>()?.GetView()?.Get<GameWindowView>()
        ?? throw new InvalidOperationException("The screen of the picture pieces is not open.");

    public LevelPlay Play => View.LevelPlay ?? throw new InvalidOperationException("No picture is shown.");

    public int Completed => Stage.Get<PictavoProgressManager>().CompletedLevelsCount;

    /// <summary>The failures that the menu was told about; true if a file could not be downloaded.</summary>
    public List<bool> Failures { get; } = [];

    public void Dispose() => Stage.Dispose();

    /// <summary>Requests the next picture, as the menu does.</summary>
    public void Request()
    {
        if (!Stage.Screen.StartsWith("MainScreen", StringComparison.Ordinal)) GoToMenu();
        var progress = Stage.Get<PictavoProgressManager>();
        var game = Stage.Get<GamePlayController>();
        var picture = progress.Actual ?? throw new InvalidOperationException("There is no picture.");
        if (!LevelModel.TryCreateForProgressionLevel(picture, progress.CompletedLevelsCount, out var level))
            throw new InvalidOperationException("The picture has no number.");
        game.PrepareGame(level, Failures.Add);
        game.StartGame();
    }

    /// <summary>Returns the path of a picture's file on the disk, whether it exists or not.</summary>
    public string FileOf(int picture) =>
        Stage.Get<UidResolver>().GetPath(new Uid("", SmallPictures.PathOf(picture), DataTypes.LevelBundle), DownloadSource.LocalData);

    /// <summary>Deletes a picture's file, so that the game has to download it.</summary>
    public void Forget(int picture) => File.Delete(FileOf(picture));

    /// <summary>Opens the next picture and waits until its pieces are in the deck.</summary>
    public void Open()
    {
        Request();
        WaitForPieces();
    }

    /// <summary>Waits until a picture is open and its pieces are in the deck.</summary>
    public void WaitForPieces()
    {
        Game.StepUntil(() => Stage.Screen == "game_screen_pictavo");
        Game.StepUntil(() => Play.CurrentGroup?.DraggablePieces.TrueForAll(static piece => piece.State == PieceState.InDeck) == true
            && Play.LevelData.Groups.TrueForAll(static group => group.DraggablePieces.TrueForAll(static piece => piece.State != PieceState.Gliding)));
    }

    /// <summary>Waits for a screen whose id begins with the given text. Closes ads that come before it.</summary>
    public void WaitFor(string screen) => Game.StepUntil(() =>
    {
        Stage.Panels.CloseAd(true);
        return Stage.Screen.StartsWith(screen, StringComparison.Ordinal);
    });

    public void GoToMenu()
    {
        Stage.Get<SceneLoadHelper>().LoadScene(Scenes.Menu);
        WaitFor("MainScreen");
        Game.StepSeconds(0.5);
    }

    /// <summary>Returns the screen position to which the mouse has to drag a piece so that it is in its place.</summary>
    public Vector2 HandFor(DraggablePiece piece) => View.Table.ToScreen(piece.OriginalPiece.Node.Position);

    /// <summary>Converts a distance on the table to a distance on the screen.</summary>
    public Vector2 Way(float x, float y) => View.Table.ToScreen(new Vector2(x, y)) - View.Table.ToScreen(Vector2.Zero);

    /// <summary>Drags a piece out of the deck to a point on the screen and holds it there.</summary>
    public void Carry(DraggablePiece piece, Vector2 to)
    {
        View.Deck.ScrollTo(piece);
        Game.StepSeconds(0.4);
        var from = piece.Node.ToScreen(Vector2.Zero);
        Game.Push(InputKind.Down, from);
        for (int i = 1; i <= 5; i++) Game.Push(InputKind.Move, from + Way(0, 20 * i));
        for (int i = 1; i <= 8; i++) Game.Push(InputKind.Move, Vector2.Lerp(from + Way(0, 100), to, i / 8f));
    }

    public void LetGo() => Game.Push(InputKind.Up, Game.App.Input.First.Position);

    /// <summary>Drags one piece to its place.</summary>
    public void Place(DraggablePiece piece)
    {
        Carry(piece, HandFor(piece));
        LetGo();
    }

    /// <summary>Places all pieces of the current group.</summary>
    public void PlaceGroup()
    {
        if (Play.CurrentGroup is not { } group) return;
        while (group.DraggablePieces is [var piece, ..])
        {
            int left = group.DraggablePieces.Count;
            Place(piece);
            Assert.True(group.DraggablePieces.Count < left, $"'{piece.Node.Name}' could not be placed.");
        }
    }

    /// <summary>Places all remaining pieces.</summary>
    /// <param name="wait">Whether to wait until the celebration begins.</param>
    public void Finish(bool wait = true)
    {
        while (Play.CurrentGroup != null)
        {
            PlaceGroup();
            if (wait || Play.CurrentGroup != null) Game.StepSeconds(1.6);
        }
    }
}
