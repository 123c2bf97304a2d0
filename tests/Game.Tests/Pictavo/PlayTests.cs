/*
 * Drives the running game through simulated mouse, finger, wheel and key input and checks what the
 * player would see in the game of picture pieces. A test usually opens a picture through the
 * stage, which brings the game from the menu to a filled deck, then drags or types, lets game time
 * pass in steps, and compares piece states, positions, screens and saved progress. Time moves only
 * when the stage steps the game, so the waits are part of each scenario. Settings, picture files
 * and the language are changed before the picture is opened, and settings also need a new start of
 * the game. The short properties at the top read the live game at each use, so their results
 * change as pieces are placed.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

/// <summary>
/// Screen positions grow upwards, so a larger Y is higher. Distances in table units go through Way
/// before they are added to a screen position. An Assert.Equal with 1f as its third argument allows
/// a difference of one unit.
/// </summary>
public sealed class PlayTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each case starts with its
    /// own game and its own progress, and Dispose ends that game.
    /// </summary>
    private readonly PiecesStage _stage = new();

    /// <summary>
    /// Looked up at each use, because a restart or the next picture brings another LevelPlay. It
    /// throws while no picture is open.
    /// </summary>
    private LevelPlay Play => _stage.Play;

    /// <summary>
    /// A placed piece leaves its group's list and a completed group leaves the list of groups, so
    /// this yields another piece after each placement. Keep the piece in a variable to check it
    /// after it was placed.
    /// </summary>
    private DraggablePiece First => Play.LevelData.Groups[0].DraggablePieces[0];

    /// <summary>
    /// A piece of the group after the current one. It can be taken from the deck, but it doesn't
    /// match until its group's turn comes.
    /// </summary>
    private DraggablePiece Later => Play.LevelData.Groups[1].DraggablePieces[0];

    /// <summary>
    /// Counts the ids in the level's saved data rather than the pieces on the table, so it shows
    /// what the game has recorded as matched.
    /// </summary>
    private int Saved => _stage.Stage.Get<MainModel>().CurrentLevelModel!.Data.IdsOfMatchedPieces.Count; // a picture is open

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void All_pictures_can_be_completed_by_dragging()
    {
        // The count of completed pictures decides which picture Open requests, so each pass gets
        // the next one without naming it.
        for (int picture = 1; picture <= 4; picture++)
        {
            _stage.Open();
            _stage.Finish();
            // Checked before the result window appears: the picture already counts when the
            // celebration begins.
            Assert.Equal(picture, _stage.Completed);
            _stage.WaitFor("WinScreenPaintpair");
            _stage.Game.StepSeconds(1);
            // Leads back to the menu, from where the next pass can request its picture.
            _stage.Game.Tap("Next");
            _stage.WaitFor("MainScreen");
        }
    }

    /// <summary>
    /// The distances are in table units. The rows lie close around the limits: 90 upwards takes a
    /// piece and 70 doesn't, and in a long deck 50 upwards with 70 sideways takes it, while 29 with
    /// 80 scrolls.
    /// </summary>
    [Theory]
    // In a short deck, any drag takes a piece. In a long deck, a sideways drag scrolls, unless it leaves the deck.
    [InlineData(false, 0, 90, true)]
    [InlineData(false, 0, 70, false)]
    [InlineData(false, -110, 0, true)]
    [InlineData(true, 0, 90, true)]
    [InlineData(true, 70, 50, true)]
    [InlineData(true, 80, 29, false)]
    [InlineData(true, -110, 0, false)]
    [InlineData(true, -900, 400, true)]
    public void Dragging_a_piece_out_of_the_deck_takes_it(bool isLong, float across, float up, bool isTaken)
    {
        _stage.Open();
        // The narrow window leaves too little room for the pieces, which makes the deck scroll.
        // The assertion on CanScroll below confirms that each row tests the kind of deck it names.
        if (isLong) _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        Assert.Equal(isLong, _stage.View.Deck.CanScroll);
        var piece = First;
        // In a long deck the piece may be out of view, where the press would miss it.
        _stage.View.Deck.ScrollTo(piece);
        _stage.Game.StepSeconds(0.5);
        var from = piece.Node.ToScreen(Vector2.Zero);
        _stage.Game.Push(InputKind.Down, from);
        // Moves in eight equal parts, since the game decides between scrolling and taking while
        // the pointer is on its way. For 90 upwards, the first move is only 11.25.
        for (int i = 1; i <= 8; i++) _stage.Game.Push(InputKind.Move, from + _stage.Way(across, up) * (i / 8f));
        Assert.Equal(isTaken ? PieceState.Held : PieceState.InDeck, piece.State);
        // A drag that began as scrolling goes on scrolling while the mouse is over the deck.
        _stage.Game.Push(InputKind.Move, from + _stage.Way(0, 90));
        // The last move ends 90 straight above the start, which takes a piece that was not taken
        // so far, as in the rows with 70 and 29 upwards. Only the long deck's row with -110
        // remains in the deck, because its drag had become scrolling; the condition on -100
        // singles it out.
        Assert.Equal(isTaken || across > -100, piece.State == PieceState.Held);
    }

    [Fact]
    public void A_straight_drag_from_the_deck_to_its_place_places_a_piece()
    {
        _stage.Open();
        for (int i = 0; i < SmallPictures.PiecesEach; i++)
        {
            // Read anew in each pass, because the piece placed before has left the group. The
            // passes use up just the first group.
            var piece = First;
            // Goes directly to the place, unlike Carry, which first lifts the piece 100 table
            // units and so makes clear that it is to be taken.
            _stage.Game.Drag(piece.Node.ToScreen(Vector2.Zero), _stage.HandFor(piece));
            Assert.Equal(PieceState.Matched, piece.State);
        }
    }

    /// <summary>
    /// The offset is a share of the table's size. The two rows enclose the limit for snapping in,
    /// which lies between 3.5% and 4.5%.
    /// </summary>
    [Theory]
    [InlineData(0.035f, PieceState.Matched)]
    [InlineData(0.045f, PieceState.Returning)]
    public void A_piece_snaps_in_near_its_place_and_returns_from_anywhere_else(float away, PieceState state)
    {
        _stage.Open();
        var piece = First;
        _stage.Carry(piece, _stage.HandFor(piece) + _stage.Way(away * _stage.View.Table.Size, 0));
        _stage.LetGo();
        // Checked right after the release, while a rejected piece is still on its way. A wait here
        // would turn Returning into InDeck.
        Assert.Equal(state, piece.State);
    }

    [Fact]
    public void A_piece_dragged_with_a_finger_is_shown_above_the_finger()
    {
        _stage.Open();
        var piece = First;
        var from = piece.Node.ToScreen(Vector2.Zero);
        // Goes to the input directly in order to set IsFinger. This only queues the event, so a
        // step follows to let the game handle it.
        _stage.Game.App.Input.Push(new InputEvent(InputKind.Down, Position: from, IsFinger: true));
        _stage.Game.Step();
        var to = _stage.Game.App.Screen.Size / 2;
        _stage.Game.Push(InputKind.Move, to);
        _stage.Game.StepSeconds(1);
        // The piece has to be clearly higher than the finger, by at least 50, or the finger would
        // hide it, but by no more than 200.
        Assert.InRange(_stage.View.Table.ToScreen(piece.Node.Position).Y - to.Y, 50, 200);
    }

    [Theory]
    [InlineData(false)]
    // A tap on a touchpad is pressed and released within one frame.
    [InlineData(true)]
    public void A_piece_can_be_moved_with_two_clicks_instead_of_a_drag(bool areQuick)
    {
        _stage.Open();
        var piece = First;
        Click(piece.Node.ToScreen(Vector2.Zero));
        Assert.Equal(PieceState.Held, piece.State);
        _stage.Game.Hover(_stage.Game.App.Screen.Size / 2 + new Vector2(300, 0));
        _stage.Game.StepSeconds(1);
        // The button is up by now, so the piece follows the mere movement of the mouse.
        Assert.InRange(Vector2.Distance(_stage.View.Table.ToScreen(piece.Node.Position), _stage.Game.App.Screen.Size / 2 + new Vector2(300, 0)), 0, 1);
        Click(_stage.HandFor(piece));
        Assert.Equal(PieceState.Matched, piece.State);

        // A second click over the deck returns the piece and takes no other one.
        _stage.Game.StepSeconds(1);
        var next = First;
        var place = next.Node.ToScreen(Vector2.Zero);
        Click(place);
        _stage.Game.StepSeconds(1);
        Click(place);
        _stage.Game.StepSeconds(1);
        // The piece matched above is no longer in these lists, so the check covers the remaining
        // pieces, including the one that was taken and returned.
        Assert.All(Play.LevelData.Groups.SelectMany(static group => group.DraggablePieces), static p => Assert.Equal(PieceState.InDeck, p.State));

        void Click(Vector2 at)
        {
            // Only queues the press, so that the release below is handled in the same frame. The
            // other branch runs a frame between the two.
            if (areQuick) _stage.Game.App.Input.Push(new InputEvent(InputKind.Down, Position: at));
            else _stage.Game.Push(InputKind.Down, at);
            _stage.Game.Push(InputKind.Up, at);
        }
    }

    [Theory]
    [InlineData("pull")]
    [InlineData("click")]
    [InlineData("key")]
    public void A_taken_piece_moves_to_the_pointer_without_a_jump(string way)
    {
        _stage.Open();
        var (game, piece) = (_stage.Game, First);
        // Take the piece at its edge, so that it first has to move to the pointer.
        var edge = piece.Node.ToScreen(piece.Node.Rect.Max * 0.7f);
        Vector2 seen = Seen(), hand = edge;
        if (way == "pull")
        {
            game.Push(InputKind.Down, edge);
            // The pointer rises by 120 table units in 12 moves. The position is changed inside the
            // step, so that Follow can still measure the gap to the old position before it.
            for (int i = 0; i < 12; i++) Follow(() => game.Push(InputKind.Move, hand += _stage.Way(0, 10)));
        }
        else if (way == "click") Follow(() => game.TapAt(edge));
        else
        {
            game.Type(Key.Tab);
            // The first Tab has selected the first piece of the deck. The order in the deck
            // differs from that in the group, so further Tabs go on to the wanted piece: for index
            // 3, three more.
            for (int i = _stage.View.Deck.Pieces.ToList().IndexOf(piece); i > 0; i--) game.Type(Key.Tab);
            game.Type(Key.Enter);
            game.StepSeconds(1);
            // The piece has moved without Follow since it was last measured, so the start of the
            // comparison has to be renewed, together with the pointer's position.
            seen = Seen();
            hand = game.App.Screen.Size / 2;
            Follow(() => game.Push(InputKind.Down, hand));
        }
        // Gives the piece 60 frames to reach the resting pointer, and checks each of them for a
        // jump. After that it has to be within one unit.
        for (int i = 0; i < 60; i++) Follow(() => game.Step());
        Assert.InRange(Vector2.Distance(seen, hand), 0, 1);

        Vector2 Seen() => piece.Node.ToScreen(piece.Node.Rect.Middle);

        // Runs a step and checks that the piece doesn't jump to the other side of the pointer.
        void Follow(Action step)
        {
            var before = seen - hand;
            step();
            seen = Seen();
            var left = seen - hand;
            // The dot product of the gaps before and after the step is negative when the piece has
            // changed sides. From (30, 0) to (10, 5) it is 300, which is fine; from (30, 0) to
            // (-5, 0) it is -150, a jump. Gaps shorter than 2 are let through, since the direction
            // means little there.
            Assert.True(left.Length() < 2 || Vector2.Dot(left, before) > 0, $"The piece jumped from {before} to {left}, relative to the pointer.");
        }
    }

    [Fact]
    public void A_picture_can_be_completed_with_the_keyboard_alone()
    {
        _stage.GoToMenu();
        var game = _stage.Game;
        // The key is pressed in the menu, before the picture opens. Enter below then works without
        // another Tab, so the use of the keyboard carries over into the picture.
        game.Type(Key.Tab);
        _stage.Open();
        // Enter takes the selected piece. Escape returns it, and leaves the picture only when no piece is held.
        game.Type(Key.Enter);
        // A held piece is not among the deck's pieces, so the count shows whether one was taken,
        // and below whether it has returned.
        Assert.Equal(SmallPictures.Pieces - 1, _stage.View.Deck.Pieces.Count);
        game.Type(Key.Escape);
        game.StepSeconds(1);
        Assert.Equal((SmallPictures.Pieces, "game_screen_pictavo"), (_stage.View.Deck.Pieces.Count, _stage.Stage.Screen));
        // Up moves the focus out of the deck, and down moves it back.
        game.Type(Key.Up);
        Assert.Equal(_stage.View.Back.Node, game.App.Input.Focus.Control?.Node);
        game.Type(Key.Down);

        int tries = 0;
        while (Play.CurrentGroup is { } group)
        {
            // Try one outline after another, and the next piece when none fits.
            Assert.InRange(tries++, 0, 100);
            // Both are read before the tries, because a match raises the saved count and shortens
            // the group's list. The loop below ends as soon as the saved count differs.
            int before = Saved, outlines = group.DraggablePieces.Count;
            for (int outline = 0; outline < outlines && Saved == before; outline++)
            {
                // Enter takes the selected piece, each Tab goes one outline further, and the
                // second Enter drops it there. A piece that doesn't fit returns within the second
                // that follows, so the next try can take it again.
                game.Type(Key.Enter);
                for (int i = 0; i < outline; i++) game.Type(Key.Tab);
                game.Type(Key.Enter);
                game.StepSeconds(1);
            }
            // Sweeps to and fro, so that pieces on both sides of the selected one get their turn.
            // With misses only, rounds 1 to 5 go right, 6 to 11 left and 12 to 17 right again.
            if (Saved == before) game.Type(tries % 12 < 6 ? Key.Right : Key.Left);
            game.StepSeconds(0.7);
        }
        Assert.Equal(1, _stage.Completed);
    }

    [Fact]
    public void Arrow_keys_move_a_held_piece_to_the_outline_in_their_direction()
    {
        _stage.Open();
        _stage.Game.Type(Key.Tab);
        _stage.Game.Type(Key.Enter);
        // Found by its state, because the piece that Tab selects depends on the order in the deck
        // and need not belong to the first group.
        var held = Play.LevelData.Groups.SelectMany(static group => group.DraggablePieces).Single(static piece => piece.State == PieceState.Held);
        // Sorted from left to right, so index 0 is the left outline and index 1 the right one.
        // They are the outlines of the current group, whichever group the held piece is from.
        var outlines = Play.CurrentGroup!.DraggablePieces.Select(static piece => piece.OriginalPiece.Node.Position).OrderBy(static place => place.X).ToList();
        foreach (var (key, place) in new[] { (Key.Right, 1), (Key.Left, 0), (Key.Right, 1) })
        {
            _stage.Game.Type(key);
            _stage.Game.StepSeconds(1);
            Assert.Equal(outlines[place].X, held.Node.Position.X, 1f);
        }
    }

    [Fact]
    public void A_piece_taken_with_the_keyboard_can_be_placed_with_the_mouse()
    {
        _stage.Open();
        _stage.Game.Type(Key.Tab);
        var piece = First;
        for (int i = _stage.View.Deck.Pieces.ToList().IndexOf(piece); i > 0; i--) _stage.Game.Type(Key.Tab);
        _stage.Game.Type(Key.Enter);
        Assert.Equal(PieceState.Held, piece.State);
        // One tap is enough here: the piece is held already, so the press only has to bring it to
        // its place and drop it.
        _stage.Game.TapAt(_stage.HandFor(piece));
        Assert.Equal(PieceState.Matched, piece.State);
    }

    [Fact]
    public void A_tap_that_stops_a_scrolling_deck_takes_no_piece()
    {
        _stage.Open();
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        var deck = _stage.View.Deck.Node;
        var middle = deck.ToScreen(deck.Rect.Middle);
        // Only three frames for the drag, so that it is a quick flick and the deck goes on moving
        // after the release.
        _stage.Game.Drag(middle, middle - new Vector2(60, 0), frames: 3);
        _stage.Game.Step(2);
        // Without this check, the test would also pass with a resting deck and say nothing about
        // the tap that stops it.
        Assert.True(_stage.View.Deck.IsMoving);
        _stage.Game.TapAt(middle);
        Assert.All(Play.LevelData.Groups.SelectMany(static group => group.DraggablePieces), static piece => Assert.Equal(PieceState.InDeck, piece.State));
    }

    [Fact]
    public void A_long_deck_has_an_arrow_at_each_end_with_more_pieces_beyond_it()
    {
        _stage.Open();
        // In the window's first size, the pieces fit into the deck and neither arrow is needed.
        Assert.Equal((false, false), Arrows());
        _stage.Game.App.Screen.Resize(new Vector2(420, 700), 1);
        _stage.Game.StepSeconds(1);
        Assert.Equal((false, true), Arrows());
        // The arrow is beside the pieces and doesn't cover them.
        var next = _stage.Game.Find("chevron-right");
        // Compares the left edge of the arrow with the right edge of the visible part of the deck.
        Assert.True(next.ToScreen(next.Rect.Min).X > _stage.View.Deck.Area.View.ToScreen(_stage.View.Deck.Area.View.Rect.Max).X);
        var first = _stage.View.Deck.Pieces[0];
        _stage.Game.Tap("chevron-right");
        _stage.Game.StepSeconds(2);
        // The click on the arrow has taken no piece.
        Assert.Equal((true, PieceState.InDeck), (Arrows().Back, first.State));

        // At the end of the deck, the arrow stays under the mouse, so that further clicks take no piece.
        var arrow = _stage.Game.Find("chevron-right");
        // Remembered before the clicks, so that all six go to the same point even after the deck
        // has reached its end.
        var place = arrow.ToScreen(arrow.Rect.Middle);
        for (int i = 0; i < 6; i++)
        {
            _stage.Game.TapAt(place);
            _stage.Game.StepSeconds(1);
        }
        Assert.All(_stage.View.Deck.Pieces, static piece => Assert.Equal(PieceState.InDeck, piece.State));
        // Moves the mouse away from the arrow, which may disappear only now.
        _stage.Game.Hover(Vector2.One);
        _stage.Game.Step(2);
        Assert.False(Arrows().On);

        (bool Back, bool On) Arrows() => (IsSeen("chevron-left"), IsSeen("chevron-right"));

        // The existence of the button is not enough: an arrow counts as shown when its group also
        // catches input.
        bool IsSeen(string arrow) =>
            _stage.View.Node.AllBelow<SimpleButton>().Exists(button => button.Node.Name == arrow && button.Node.GetOrAdd<Group>().CatchesInput);
    }

    [Fact]
    public void A_long_deck_starts_with_the_same_piece_after_the_window_is_resized()
    {
        var picture = SmallPictures.CreatePicture();
        var places = picture.children.First(static part => part.name == "Group 10").children;
        // Adds 18 pieces, numbers 20 to 37, so that the deck remains long even in the wide window
        // used later.
        for (int i = 20; i < 38; i++)
            places.Add(new BundleNode { name = $"{i}_square", picture = "small", piece = new BundlePiece { number = i, idByTime = "-t" } });
        _stage.Stage.Server.Files[SmallPictures.PathOf(1) + ".bundle"] = SmallPictures.Pack(picture);
        // The file on the disk would be used instead of the changed one on the server, so it has
        // to go before the picture is opened.
        _stage.Forget(1);
        _stage.Game.App.Screen.Resize(new Vector2(1000, 1000), 1);
        _stage.Open();
        // Scrolls away from the start. At the start, the same piece would come first in any window
        // size.
        for (int i = 0; i < 2; i++)
        {
            _stage.Game.Tap("chevron-right");
            _stage.Game.StepSeconds(1);
        }
        var first = FirstInView();
        _stage.Game.App.Screen.Resize(new Vector2(1600, 900), 1);
        _stage.Game.StepSeconds(1);
        Assert.Same(first, FirstInView());

        DraggablePiece FirstInView()
        {
            var view = _stage.View.Deck.Area.View;
            // Takes the first piece in the order of the deck whose origin is to the right of the
            // visible part's left edge.
            return _stage.View.Deck.Pieces.First(piece => view.FromScreen(piece.Node.ToScreen(Vector2.Zero)).X > view.Rect.Left);
        }
    }

    [Fact]
    public void In_right_to_left_languages_the_first_piece_is_on_the_right()
    {
        // Set before the picture is opened, so that the deck is laid out for this language from
        // the beginning.
        _stage.Stage.Get<LocalizationController>().SetLanguage("ar");
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Open();
        Assert.True(_stage.View.Deck.CanScroll);
        float right = Play.LevelData.Groups.SelectMany(static group => group.DraggablePieces).Max(static piece => piece.Node.ToScreen(Vector2.Zero).X);
        // The window is 768 wide, and the deck's pieces are expected between 72 and 696, which
        // leaves 72 on each side. The rightmost piece has to be near that right end, not beyond
        // it.
        Assert.InRange(right, 600, 696);
        // From there, the wheel scrolls towards the left.
        var deck = _stage.View.Deck;
        _stage.Game.TurnWheel(deck.Node.ToScreen(deck.Node.Rect.Middle), new Vector2(0, -1));
        _stage.Game.StepSeconds(1);
        // The deck starts at the right end, where Scrolled equals the range. One unit less as the
        // upper limit proves that the wheel has moved it.
        Assert.InRange(deck.Area.Scrolled.X, 0, deck.Area.Range.X - 1);
    }

    [Fact]
    public void In_right_to_left_languages_the_deck_does_not_move_when_a_piece_is_taken()
    {
        AddPieces(5);
        _stage.Stage.Get<LocalizationController>().SetLanguage("ar");
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Open();
        var deck = _stage.View.Deck.Node.GetOrAdd<ScrollArea>();
        deck.Scrolled = deck.Range / 2;
        _stage.Game.StepSeconds(1);
        // The piece in the middle of the deck.
        var taken = _stage.Play.LevelData.Groups[0].DraggablePieces.OrderBy(static piece => Math.Abs(piece.Node.ToScreen(Vector2.Zero).X - 384)).First();
        // Measured from the right end, where the first piece is, since the range changes with the
        // length of the deck. If the range fell from 400 to 300, Scrolled would have to go from
        // 200 to 100 to keep the pieces still.
        float before = deck.Range.X - deck.Scrolled.X;
        _stage.Place(taken);
        _stage.Game.StepSeconds(1);
        Assert.Equal(before, deck.Range.X - deck.Scrolled.X, 1f);
    }

    /// <summary>A piece that is dragged straight to its place leaves the deck sideways, which scrolls the deck at first.</summary>
    [Theory]
    [InlineData(0.3f)]
    // At the end of the deck, there are no more pieces to fill the gap.
    [InlineData(1)]
    public void The_pieces_before_a_taken_piece_stay_where_they_are(float scrolled)
    {
        AddPieces(12);
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Open();
        var deck = _stage.View.Deck;
        deck.Area.Scrolled = deck.Area.Range * scrolled;
        _stage.Game.StepSeconds(1);
        // Only pieces in the visible part of the deck matter, as the player sees no others.
        var seen = deck.Pieces.Where(static piece => piece.Node.ToScreen(Vector2.Zero).X is > 72 and < 696).ToList();
        // The last but one in view, so that it has neighbours on both sides: those before it must
        // stay, and the one after it fills the gap.
        var taken = seen[^2];
        var before = seen.ToDictionary(static piece => piece, static piece => piece.Node.ToScreen(Vector2.Zero).X);
        Vector2 from = taken.Node.ToScreen(Vector2.Zero), to = _stage.HandFor(taken);
        _stage.Game.Push(InputKind.Down, from);
        // The first moves are almost level and scroll the deck; the last one leaves the deck
        // upwards, which takes the piece in spite of the scrolling. The positions recorded above
        // are from before that scrolling, so it has to be undone as well.
        foreach (var way in (ReadOnlySpan<Vector2>)[new(-40, 5), new(-120, 15), new(-220, 40), new(-260, 200)]) _stage.Game.Push(InputKind.Move, from + way);
        Assert.Equal(PieceState.Held, taken.State);
        _stage.Game.Push(InputKind.Move, to);
        _stage.LetGo();
        _stage.Game.StepSeconds(2);
        Assert.Equal(PieceState.Matched, taken.State);
        foreach (var piece in seen.SkipLast(2)) Assert.Equal(before[piece], piece.Node.ToScreen(Vector2.Zero).X, 1f);
        // The piece after the taken one now stands where the taken one was.
        Assert.Equal(before[taken], seen[^1].Node.ToScreen(Vector2.Zero).X, 1f);
    }

    /// <summary>The player goes back for the next piece, which has to be where it was seen.</summary>
    [Theory]
    [InlineData(1280, 960)]
    [InlineData(768, 1024)]
    public void The_deck_does_not_move_after_a_piece_was_placed(int width, int height)
    {
        // Turn off the hand that shows the next piece.
        _stage.Stage.Config["tutorial_hint_delay"] = 100;
        // The stage has already started the game with the old setting, so the game is started
        // again.
        _stage.Stage.Start();
        AddPieces(8);
        _stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        _stage.Open();
        while (Play.CurrentGroup is { } group)
        {
            var piece = group.DraggablePieces[^1];
            _stage.View.Deck.ScrollTo(piece);
            _stage.Game.StepSeconds(2);
            // Holds the piece 100 above its place for a moment. The deck can close the gap in that
            // time, so that the positions read after the drop are those the player has seen last.
            _stage.Carry(piece, _stage.HandFor(piece) + new Vector2(0, 100));
            _stage.Game.StepSeconds(0.6);
            _stage.Game.Push(InputKind.Move, _stage.HandFor(piece));
            _stage.LetGo();
            Assert.Equal(PieceState.Matched, piece.State);
            var deck = _stage.View.Deck.Pieces;
            var before = deck.Select(Across).ToList();
            // Long enough to include the change to the next group, which could move the deck too.
            _stage.Game.StepSeconds(3);
            for (int i = 0; i < before.Count; i++) Assert.Equal(before[i], Across(deck[i]), 1f);
        }

        static float Across(DraggablePiece piece) => piece.Node.ToScreen(Vector2.Zero).X;
    }

    [Fact]
    public void Escape_returns_a_held_piece_first_and_leaves_the_picture_only_then()
    {
        _stage.Open();
        var piece = First;
        _stage.Carry(piece, _stage.Game.App.Screen.Size / 2 + new Vector2(300, 0));
        // The mouse button is still down here, so the piece has to return without a release. The
        // release further below must not disturb the second Escape.
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepSeconds(1);
        Assert.Equal((PieceState.InDeck, "game_screen_pictavo"), (piece.State, _stage.Stage.Screen));
        _stage.LetGo();
        _stage.Game.Type(Key.Escape);
        _stage.WaitFor("MainScreen");
    }

    /// <summary>Otherwise the hand would drag the piece from outside the visible part of the deck.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void When_the_player_scrolls_the_tutorial_piece_out_of_view_the_deck_scrolls_back_to_it(bool isWheel)
    {
        AddPieces(12);
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Open();
        _stage.Game.StepSeconds(3);
        var deck = _stage.View.Deck;
        // Scrolls away from the piece: forwards if it is in the first half of the deck, otherwise
        // backwards. At index 2 of 20 this is 1, which turns the wheel by -3 or clicks the right
        // arrow.
        int on = deck.Pieces.ToList().IndexOf(First) < deck.Pieces.Count / 2 ? 1 : -1;
        var middle = deck.Node.ToScreen(deck.Node.Rect.Middle);
        for (int i = 0; i < 4; i++)
        {
            if (isWheel) _stage.Game.TurnWheel(middle, new Vector2(0, -3 * on));
            else _stage.Game.Tap(on > 0 ? "chevron-right" : "chevron-left");
            _stage.Game.StepSeconds(0.3);
        }
        // Makes sure that the piece has really left the visible part, as otherwise the return
        // below would prove nothing.
        Assert.NotInRange(First.Node.ToScreen(Vector2.Zero).X, 72, 696);
        _stage.Game.StepSeconds(4);
        Assert.InRange(First.Node.ToScreen(Vector2.Zero).X, 72, 696);
    }

    [Fact]
    public void The_deck_does_not_scroll_to_a_piece_that_is_already_visible()
    {
        // The first picture scrolls to pieces by itself, so use the second one.
        _stage.Stage.Get<PictavoProgressManager>().CompletedLevelsCount = 1;
        _stage.Open();
        _stage.Game.App.Screen.Resize(new Vector2(768, 1024), 1);
        _stage.Game.StepSeconds(1);
        // Sorted by place in the deck, because the groups are mixed there. The second piece is
        // then in view from the start, and the last one is at the far end.
        var pieces = Play.LevelData.Groups.SelectMany(static group => group.DraggablePieces).OrderBy(static piece => piece.Node.Offset.X).ToList();
        float before = _stage.View.Deck.Content.Offset.X;
        _stage.View.Deck.ScrollTo(pieces[1]);
        _stage.Game.StepSeconds(1);
        // Compared without a tolerance, since the deck must not move at all.
        Assert.Equal(before, _stage.View.Deck.Content.Offset.X);
        _stage.View.Deck.ScrollTo(pieces[^1]);
        _stage.Game.StepSeconds(1);
        Assert.InRange(pieces[^1].Node.ToScreen(Vector2.Zero).X, 0, 768);
    }

    [Fact]
    public void A_piece_of_a_later_group_returns_to_its_old_place()
    {
        _stage.Open();
        var piece = Later;
        // Contains the carried piece too, so the check at the end covers both its own return and
        // the pieces that made room for it.
        var others = Play.LevelData.Groups.SelectMany(static g => g.DraggablePieces).ToDictionary(static p => p, static p => p.Node.Offset);
        _stage.Carry(piece, _stage.HandFor(piece));
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(PieceState.Held, piece.State);
        // The piece is held exactly over its own outline, so it is its group and not the distance
        // that keeps it from matching.
        Assert.InRange(Vector2.Distance(piece.Node.Position, piece.OriginalPiece.Node.Position), 0, 1);
        _stage.LetGo();
        Assert.Equal(PieceState.Returning, piece.State);
        _stage.Game.StepSeconds(0.55);
        Assert.All(others, static other => Assert.Equal((PieceState.InDeck, other.Value), (other.Key.State, other.Key.Node.Offset)));
        // A rejected piece is not saved, but it counts as one failed match.
        Assert.Equal((0, 1), (Saved, _stage.Stage.Get<MainModel>().MatchFailedCount));
    }

    [Fact]
    public void The_last_piece_returns_to_the_same_place_in_the_deck()
    {
        _stage.Open();
        // Starts at 1, so that one group is left. One of its two pieces is placed next, and the
        // other is the last.
        for (int group = 1; group < SmallPictures.Groups; group++)
        {
            _stage.PlaceGroup();
            _stage.Game.StepSeconds(1.6);
        }
        _stage.Place(First);
        _stage.Game.StepSeconds(1.2);
        var last = First;
        var place = last.Node.Offset;
        // Far from the outline, so that the release makes the piece return.
        _stage.Carry(last, _stage.Game.App.Screen.Size / 2 + new Vector2(400, 0));
        _stage.LetGo();
        _stage.Game.StepSeconds(1);
        Assert.Equal((PieceState.InDeck, place), (last.State, last.Node.Offset));
        Assert.False(_stage.View.Deck.CanScroll);
    }

    [Fact]
    public void Pieces_that_fit_into_the_deck_are_centred()
    {
        _stage.Open();
        // Ends when fewer than two pieces are left, as the check compares the first with the last
        // one.
        while (_stage.View.Deck.Pieces is [_, _, ..] pieces)
        {
            _stage.Game.StepSeconds(1);
            // The middle between the outer pieces has to be the middle of the window: at a width
            // of 1280, pieces at 500 and 780 give 640. A deck that scrolls is skipped, since its
            // position depends on the scrolling.
            if (!_stage.View.Deck.CanScroll)
                Assert.Equal(_stage.Game.App.Screen.Size.X / 2, (pieces[0].Node.ToScreen(Vector2.Zero).X + pieces[^1].Node.ToScreen(Vector2.Zero).X) / 2, 1f);
            _stage.Place(First);
            _stage.Game.StepSeconds(1.6);
        }
    }

    [Fact]
    public void A_piece_taken_while_it_glides_into_the_deck_works_like_any_other()
    {
        // With this setting, the deck shows one group at a time, and its pieces glide in.
        _stage.Stage.Config["new_allpieces"] = 0;
        _stage.Stage.Start();
        // Not Open, which would wait until the pieces are in the deck and so miss the glide.
        _stage.Request();
        _stage.WaitFor("game_screen_pictavo");
        _stage.Game.StepUntil(() => _stage.View.Deck.Pieces is [{ State: PieceState.Gliding }, ..]);
        _stage.Game.StepSeconds(0.3);
        var piece = _stage.View.Deck.Pieces[0];
        // The piece comes in from the right. It has to be at least 20 inside the window before the
        // mouse can take it.
        _stage.Game.StepUntil(() => piece.Node.ToScreen(Vector2.Zero).X < _stage.Game.App.Screen.Size.X - 20);
        var from = piece.Node.ToScreen(Vector2.Zero);
        _stage.Game.Push(InputKind.Down, from);
        _stage.Game.Push(InputKind.Move, from + _stage.Way(0, 200));
        Assert.Equal(PieceState.Held, piece.State);
        _stage.LetGo();
        _stage.Game.StepSeconds(2);
        // The interrupted glide must not bring the piece anywhere else: it ends up in the deck and
        // can then be placed as usual.
        Assert.Equal(PieceState.InDeck, piece.State);
        _stage.Place(piece);
        Assert.Equal((PieceState.Matched, 1), (piece.State, Saved));
    }

    [Fact]
    public void A_placed_piece_is_saved_at_once_and_the_next_group_follows_a_complete_one()
    {
        _stage.Open();
        var data = _stage.Stage.Get<MainModel>().CurrentLevelModel!.Data; // a picture is open
        _stage.Place(First);
        // Each group has two pieces here, so one of them makes half of the group's progress.
        Assert.Equal((1, 0.5f), (Saved, data.CurrentGroupProgress));
        _stage.Place(First);
        // The group is complete, but the change to the next one is still pending, so the progress
        // remains 1 and the next group's lines are hidden. After 1.6 seconds the progress starts
        // again at 0 and the lines appear.
        Assert.Equal((2, 1, true), (Saved, data.CurrentGroupProgress, Play.IsPending));
        var lines = LinesOf(2);
        Assert.False(lines.Enabled);
        _stage.Game.StepSeconds(1.6);
        Assert.Equal((0, false, true), (data.CurrentGroupProgress, Play.IsPending, lines.Enabled));

        Sprite LinesOf(int group) => Play.Node.Find($"Lines/Line Group {group}")?.Get<Sprite>()
            ?? throw new InvalidOperationException($"Group {group} has no lines.");
    }

    [Fact]
    public void The_deck_can_show_one_group_at_a_time()
    {
        _stage.Stage.Config["new_allpieces"] = 0;
        _stage.Stage.Start();
        // Requests the picture and waits only for the screen, because the loop itself waits for
        // the pieces of each group.
        _stage.Request();
        _stage.WaitFor("game_screen_pictavo");
        for (int group = 1; group <= SmallPictures.Groups; group++)
        {
            _stage.Game.StepUntil(() => Play.CurrentGroup!.DraggablePieces.TrueForAll(static piece => piece.State == PieceState.InDeck)); // a group is left
            // Completed groups have left the list, so the first entry is the current group and the
            // rest are those still to come.
            Assert.All(Play.LevelData.Groups.Skip(1).SelectMany(static later => later.DraggablePieces),
                static piece => Assert.Equal(PieceState.Hidden, piece.State));
            _stage.PlaceGroup();
        }
        // No wait after the last group: the picture counts as soon as its last piece is in place.
        Assert.Equal(1, _stage.Completed);
    }

    [Fact]
    public void Placed_pieces_are_still_there_after_a_restart()
    {
        _stage.Open();
        // Read before the piece is placed, because First is another piece afterwards.
        var place = First.OriginalPiece.Node.Name;
        _stage.Place(First);
        var left = Deck();
        _stage.Stage.Start(TimeSpan.FromDays(1));
        _stage.Open();
        Assert.Equal(left, Deck());
        // One piece remains saved, the total still includes it, and one of the group's two pieces
        // is left to place.
        Assert.Equal((1, SmallPictures.Pieces, 1), (Saved, Play.LevelData.PuzzleCount, Play.CurrentGroup?.DraggablePieces.Count));
        Assert.True(Play.Node.Find("Group 1/" + place)?.Get<Sprite>()?.Enabled);
        _stage.Finish();
        Assert.Equal(1, _stage.Completed);

        // Sorted by id, so that the comparison is about which pieces are left and not about their
        // order in the deck.
        List<string> Deck() => [.. _stage.View.Deck.Pieces.Select(static piece => piece.Id).Order(StringComparer.Ordinal)];
    }

    [Fact]
    public void Only_pieces_that_a_redrawn_picture_still_has_are_counted()
    {
        _stage.Open();
        _stage.Place(First);
        // Marks an id as matched that no piece of the picture has, as if the piece had been
        // removed from the drawing.
        _stage.Stage.Get<MainModel>().CurrentLevelModel!.Data.MatchPiece("gone"); // a picture is open
        _stage.Stage.Start(TimeSpan.FromDays(1));
        _stage.Open();
        // Includes the character after the number, so that 10 or 12 would not pass as 1.
        Assert.StartsWith("1<", Assert.Single(_stage.View.Node.AllBelow<PiecesCounter>()).Node.GetBelow<Text>()?.Content);
    }

    [Fact]
    public void A_completed_picture_starts_again_without_pieces_when_it_is_repeated()
    {
        // One round more than there are pictures in the first test, so that the last round meets a
        // picture that was completed before.
        for (int i = 0; i < 5; i++)
        {
            _stage.Open();
            Assert.Equal(0, Saved);
            _stage.Finish();
            // Leave the picture during the celebration.
            _stage.Game.StepSeconds(1);
        }
        Assert.Equal(5, _stage.Completed);
        // No begun level may remain in the stored data; no list at all counts as empty too.
        Assert.Empty(BinaryDataManager.GetLevelsDataContainer().LevelsData ?? []);
    }

    [Fact]
    public void A_completed_picture_and_its_keys_are_kept_when_the_game_is_killed_right_after_the_last_piece()
    {
        _stage.Open();
        // The game runs this command when the last piece is placed.
        new LevelCompletedCommand(withError: false).Execute(_stage.Stage.Get<MainModel>().CurrentLevelModel!); // a picture is open
        _stage.Stage.Kill();
        _stage.Stage.Start();
        Assert.Equal((1, 9), (_stage.Completed, _stage.Stage.Get<EventsCounter>().GetSingle(Counters.PaintpairKey)));
    }

    [Fact]
    public void A_completed_picture_starts_again_without_pieces_even_if_they_are_still_on_the_disk()
    {
        _stage.Open();
        string file = Path.Combine(_stage.Game.App.Files.DataFolder, "BinaryData", "levels_data");
        _stage.PlaceGroup();
        // Keeps the file as it is with one complete group, to put it back later.
        byte[] begun = File.ReadAllBytes(file);
        _stage.Game.StepSeconds(1.6);
        _stage.Finish(wait: false);
        _stage.Stage.Kill();
        // Between the end and the next start, so that the game can neither overwrite the old file
        // nor miss it. The disk now holds a completed picture together with its outdated pieces,
        // and the game has to ignore those.
        File.WriteAllBytes(file, begun);
        _stage.Stage.Start();
        var progress = _stage.Stage.Get<PictavoProgressManager>();
        Assert.Equal((1, 0), (_stage.Completed, progress.FindData(progress.First!)!.Progress)); // there are pictures, and each has a number
    }

    /// <summary>
    /// One click soon after the last piece and one in the middle of the celebration, both well
    /// before the ten seconds after which it ends by itself.
    /// </summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(3)]
    public void A_click_ends_the_celebration_of_a_completed_picture(double seconds)
    {
        _stage.Open();
        _stage.Finish(wait: false);
        _stage.Game.StepSeconds(seconds);
        // Confirms that the celebration is still running, so that it is the click that ends it.
        Assert.Equal("game_screen_pictavo", _stage.Stage.Screen);
        _stage.Game.TapAt(_stage.Game.App.Screen.Size / 2);
        _stage.Game.StepSeconds(1);
        Assert.Equal("WinScreenPaintpair", _stage.Stage.Screen);
        // The result window can be left at once.
        _stage.Game.Tap("Next");
        _stage.Game.StepSeconds(1);
        Assert.StartsWith("MainScreen", _stage.Stage.Screen);
    }

    [Fact]
    public void A_picture_fades_in_from_its_first_frame_on_and_its_bar_fills_with_each_group()
    {
        // Open would wait for the pieces, and the fade would be over by then.
        _stage.Request();
        _stage.Game.StepUntil(() => _stage.Stage.Screen == "game_screen_pictavo");
        // A sprite or material that isn't found counts as fully revealed, so it fails the check
        // too.
        Assert.InRange(Play.Node.Find("Background/sky")?.Get<Sprite>()?.Material?.Reveal ?? 1, 0, 0.5f);
        _stage.Game.StepSeconds(8);
        var bar = Assert.Single(_stage.View.Node.AllBelow<PiecesCounter>()).Node.GetBelow<ProgressBar>();
        _stage.Place(First);
        Assert.Equal(1f / SmallPictures.PiecesEach, bar?.Value);
        _stage.PlaceGroup();
        _stage.Game.StepSeconds(1.6);
        // The bar shows the current group only, so it is empty again when the next group begins.
        Assert.Equal(0, bar?.Value);
    }

    [Fact]
    public void Completing_the_last_groups_at_once_starts_a_single_celebration()
    {
        _stage.Open();
        int times = 0;
        Play.CelebrationStarted += () => times++;
        // Places the groups without the pauses that Finish makes, so that a group can be completed
        // while the change from the one before is still pending.
        for (int group = 0; group < SmallPictures.Groups; group++) _stage.PlaceGroup();
        _stage.WaitFor("WinScreenPaintpair");
        Assert.Equal(1, times);
    }

    [Fact]
    public void A_completed_picture_is_animated_and_the_result_follows_after_ten_seconds()
    {
        _stage.Open();
        _stage.Finish(wait: false);
        var bird = Play.Node.Find("Additional/bird");
        _stage.Game.Type(Key.Tab);
        // Times count from the last piece: the bird is still hidden after 1.8 seconds and active
        // after 2. The picture is still open after 9.8 seconds, and the result is there after
        // 10.8.
        _stage.Game.StepSeconds(1.8);
        Assert.False(bird?.Active);
        _stage.Game.StepSeconds(0.2);
        Assert.True(bird?.Active);
        // No other control is left, so the keyboard has no focus either.
        Assert.Null(_stage.Game.App.Input.Focus.Control);
        // Kept in a variable, because the check is repeated while the windows change, and View
        // throws once the screen is closed.
        var table = _stage.View.Table;
        _stage.Game.StepSeconds(7.8);
        Assert.Equal("game_screen_pictavo", _stage.Stage.Screen);
        _stage.Game.StepSeconds(1);
        Assert.Equal("WinScreenPaintpair", _stage.Stage.Screen);
        Assert.True(_stage.Game.Find("Next").Get<Group>()?.Interactable);
        var place = _stage.Game.Find("Safe/Picture");
        Assert.InRange(DistanceFromPlace(), 0, 1);
        // The keys on the picture's corner move with it.
        _stage.Game.Tap("Next");
        _stage.Game.StepSeconds(0.15);
        Assert.InRange(DistanceFromPlace(), 0, 1);

        // The distance between the lower left corner of the place in the result window and that of
        // the picture, which is at (-500, -700) in its own coordinates.
        float DistanceFromPlace() => Vector2.Distance(place.ToScreen(place.Rect.Min), table.PictureContent.ToScreen(new Vector2(-500, -700)));
    }

    [Fact]
    public void Going_back_leads_to_the_menu_and_reports_it_once()
    {
        _stage.Open();
        _stage.Place(First);
        _stage.Game.Type(Key.Escape);
        // Pressed again while the game is already leaving. This must not report the end a second
        // time.
        _stage.Game.Type(Key.Escape);
        _stage.WaitFor("MainScreen");
        _stage.Game.StepSeconds(1);
        const string quit = """g_game_quit {"placement":"game_screen_pictavo","reason":"back",""";
        Assert.Single(_stage.Stage.Events, static e => e.StartsWith(quit, StringComparison.Ordinal));
        // Shows that the menu takes input again after the two keys.
        _stage.Game.Tap("gear");
        _stage.Game.StepSeconds(1);
        Assert.StartsWith("Settings", _stage.Stage.Screen);
    }

    [Fact]
    public void Leaving_at_the_end_of_the_celebration_skips_the_result()
    {
        _stage.Open();
        _stage.Finish(wait: false);
        // Just before the result would come by itself at ten seconds, so that leaving and the
        // result nearly coincide.
        _stage.Game.StepSeconds(9.5);
        _stage.Game.Type(Key.Escape);
        _stage.Game.StepUntil(() =>
        {
            // Checked at each step of the wait, because a result window that appears only briefly
            // would be gone when the menu is there.
            Assert.NotEqual("WinScreenPaintpair", _stage.Stage.Screen);
            return _stage.Stage.Screen.StartsWith("MainScreen", StringComparison.Ordinal);
        });
    }

    /// <summary>The drawings take 16 MB, which the menu doesn't need.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_drawings_of_a_picture_are_released_when_it_is_closed(bool isFinished)
    {
        var drawings = Visit();
        _stage.Game.StepSeconds(2);
        _stage.Game.TakePicture().Dispose();
        GC.Collect();
        // A weak reference doesn't keep its drawing, so one that is still alive after the
        // collection is held by something in the game.
        Assert.DoesNotContain(drawings, static drawing => drawing.IsAlive);

        // A separate method, so that no local variable keeps the drawings alive.
        List<WeakReference> Visit()
        {
            _stage.Open();
            List<WeakReference> seen = [.. _stage.View.Table.Node.AllBelow<Sprite>().Select(static sprite => new WeakReference(sprite.Picture))];
            if (isFinished)
            {
                _stage.Finish();
                _stage.WaitFor("WinScreenPaintpair");
                _stage.Game.StepSeconds(1);
                _stage.Game.Tap("Next");
            }
            else _stage.Game.Type(Key.Escape);
            _stage.WaitFor("MainScreen");
            return seen;
        }
    }

    [Fact]
    public void The_window_can_be_resized_while_a_picture_is_open()
    {
        _stage.Open();
        _stage.Place(First);
        // From here on the window is upright. One piece is placed before and one after the change,
        // so both the saved progress and the conversion of positions have to survive it.
        _stage.Game.App.Screen.Resize(new Vector2(900, 1200), 1);
        _stage.Game.StepSeconds(1);
        _stage.Place(First);
        Assert.Equal(2, Saved);
        var deck = _stage.View.Deck.Node;
        // The top of the deck has to be below the lower edge of the picture, which is at -700 on
        // the table.
        Assert.True(deck.ToScreen(new Vector2(0, deck.Rect.Top)).Y < _stage.View.Table.ToScreen(new Vector2(0, -700)).Y);
    }

    [Fact]
    public void Dragging_a_piece_allocates_no_memory()
    {
        _stage.Stage.Get<PictavoProgressManager>().CompletedLevelsCount = 1;
        _stage.Open();
        _stage.Game.StepSeconds(5);
        using var bitmap = new SKBitmap(64, 64);
        using var canvas = new SKCanvas(bitmap);
        _stage.Game.App.Draw(canvas);
        _stage.Game.Step(3);
        // Nothing else is moving any more, so what is measured below comes from dragging and
        // drawing alone.
        Assert.False(_stage.Game.App.NeedsDrawing);
        _stage.Carry(Later, _stage.Game.App.Screen.Size / 2);
        long least = long.MaxValue;
        // Take the smallest of several measurements, because the game saves the play time once a second.
        for (int part = 0; part < 8; part++)
        {
            // Counts the allocations of this thread only, on which the steps and the drawing are
            // called here.
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < 20; i++)
            {
                _stage.Game.Push(InputKind.Move, _stage.Game.App.Screen.Size / 2 + new Vector2(i * 5, i * 3));
                _stage.Game.App.Draw(canvas);
            }
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        // Exactly zero: even one small object per move would show up in each of the eight
        // measurements.
        Assert.Equal(0, least);
    }

    [Fact]
    public void The_picture_goes_on_after_an_ad_between_two_groups()
    {
        // These settings let an ad come as early as after the first group. They are made before
        // the new start, which takes them up.
        _stage.Stage.InterstitialPause = 0;
        _stage.Stage.Config["gsinter_delay_pictavo"] = "0=0";
        _stage.Stage.Start();
        _stage.Stage.Get<PictavoProgressManager>().CompletedLevelsCount = 1;
        _stage.Open();
        _stage.PlaceGroup();
        var ads = _stage.Stage.Get<AdvertiseManager>();
        _stage.Game.StepUntil(() => ads.IsInterstitialShown);
        _stage.Game.StepSeconds(1);
        _stage.Stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(3);
        // While the ad is shown the game must not react, so this checks that it accepts input
        // again before the next piece is dragged.
        Assert.True(_stage.Game.App.Input.Enabled);
        _stage.Place(First);
        // The complete first group and one piece of the second: the change of groups has happened
        // in spite of the ad.
        Assert.Equal(SmallPictures.PiecesEach + 1, Saved);
    }

    /// <summary>Adds pieces to the first group of the first picture.</summary>
    private void AddPieces(int count)
    {
        // Has to run before the picture is opened. It replaces the file on the server and deletes
        // the one on the disk, so the game downloads the longer version.
        var picture = SmallPictures.CreatePicture();
        var group = picture.children.Single(static node => node.name == "Group 1");
        for (int i = 20; i < 20 + count; i++)
        {
            var piece = new BundlePiece { number = i, idByTime = "-t" };
            // The outlines stand in a row, 10 apart: number 20 is at x = -20 and number 31 at x =
            // 90.
            group.children.Add(new BundleNode { name = $"{i}_square", x = i * 10 - 220, y = 700, order = i, picture = "small", piece = piece });
        }
        _stage.Stage.Server.Files[SmallPictures.PathOf(1) + ".bundle"] = SmallPictures.Pack(picture);
        _stage.Forget(1);
    }
}
