/*
 * Plays pictures in pieces on a PiecesStage and follows the hint button, the number of hints and
 * the hand that points the way. Most tests begin with OpenSecond, which sets how many hints the
 * player has, then tap Hint and step the game's clock, as the hint takes effect only some time
 * after the tap. The count of hints shows whether one was paid for, DraggablePieceUsingInHint
 * which piece it is for, and the alpha of the hand whether it is seen. With no hints left, the
 * same tap leads to an offer to earn one.
 */
using Twinsight.Game.Pictavo;

namespace Twinsight.Game.Tests.Pictavo;

public sealed class HintTests : IDisposable
{
    private readonly PiecesStage _stage = new();

    private Group Hand => _stage.View.Hand.Node.GetOrAdd<Group>();

    private PlayerData Player => _stage.Stage.Get<PlayerData>();

    /// <summary>
    /// Throws instead of returning null, so reading it is already a check that a hint is active.
    /// </summary>
    private DraggablePiece Hinted => _stage.Play.DraggablePieceUsingInHint ?? throw new InvalidOperationException("No hint is used.");

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(500, 480)]
    [InlineData(800, 450)]
    public void On_a_phone_the_hint_button_and_the_counter_are_fully_visible_in_a_wide_window_too(int width, int height)
    {
        ChosenDevice.Use(DeviceForm.Phone);
        _stage.Game.App.Screen.Resize(new Vector2(width, height), 1);
        OpenSecond(hints: 2);
        Assert.All([_stage.View.Hint.Node, _stage.Stage.All<PiecesCounter>().Single().Node], node =>
        {
            var place = node.GetScreenArea();
            // The left edge may be at most the window's width less the node's own, which keeps the
            // right edge inside too; the next line does the same for the height.
            Assert.InRange(place.Left, 0, width - place.Size.X);
            Assert.InRange(place.Bottom, 0, height - place.Size.Y);
        });
    }

    [Fact]
    public void A_hint_shows_the_way_from_a_piece_to_its_place_until_a_piece_is_taken()
    {
        OpenSecond(hints: 2);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal((1, 1f), (Player.HintsCount, Hand.Alpha));
        Assert.Equal("1", _stage.View.Hint.Node.GetBelow<Text>()?.Content);
        var piece = Hinted;
        Assert.Same(_stage.Play.CurrentGroup?.DraggablePieces[0], piece);
        _stage.Game.StepSeconds(1.9);
        // Positions are compared on the screen, because the hand and the table use different
        // coordinates. By now the hand has reached the place of the piece, within 3 units.
        Assert.InRange(Vector2.Distance(_stage.View.Hand.Node.Position, _stage.View.Table.ToScreen(piece.OriginalPiece.Node.Position)), 0, 3);
        // A second press costs nothing while the first hint is active.
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(0.5);
        Assert.Equal(1, Player.HintsCount);

        // Only a piece with a hint snaps into place from this distance.
        _stage.Carry(piece, _stage.HandFor(piece) + _stage.Way(0, -0.15f * _stage.View.Table.Size));
        // The piece is still being held, 0.15 of the table's size away from its place, and has
        // already matched.
        Assert.Equal((PieceState.Matched, 0f), (piece.State, Hand.Alpha));
        Assert.Null(_stage.Play.DraggablePieceUsingInHint);

        _stage.LetGo();
        _stage.Game.Type(Key.Escape);
        _stage.WaitFor("MainScreen");
        // The event is looked up by its start and must occur exactly once; the number of hints
        // used stands further on in its text.
        var quit = Assert.Single(_stage.Stage.Events, static e => e.StartsWith("""g_game_quit {"placement":"game_screen_pictavo",""", StringComparison.Ordinal));
        Assert.Contains("\"hint\":1,", quit);
    }

    [Fact]
    public void Taking_another_piece_ends_the_hint()
    {
        OpenSecond(hints: 1);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.NotNull(Hinted);
        var other = _stage.Play.CurrentGroup!.DraggablePieces[1]; // a group has two
        // The same distance at which a piece with a hint matches. This one has no hint, so it
        // stays in the hand.
        _stage.Carry(other, _stage.HandFor(other) + _stage.Way(0, -0.15f * _stage.View.Table.Size));
        Assert.Equal((PieceState.Held, 0f), (other.State, Hand.Alpha));
        Assert.Null(_stage.Play.DraggablePieceUsingInHint);
    }

    [Fact]
    public void Without_hints_an_animal_brings_one_and_it_is_not_used_at_once()
    {
        OpenSecond(hints: 0);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        _stage.Stage.Press(_stage.Stage.All<RewardedPopupVc>().Single().WatchButton.Button);
        _stage.Game.StepUntil(() => _stage.Stage.Panels.Brought.Count > 0);
        // The reward is given only once the ad is closed with true; until then the player still
        // has no hint.
        _stage.Stage.Panels.CloseAd(true);
        _stage.Game.StepSeconds(1);
        Assert.Equal(1, Player.HintsCount);
        Assert.Null(_stage.Play.DraggablePieceUsingInHint);
        // Shows that pieces can be dragged again after the popup and the ad.
        _stage.Place(_stage.Play.CurrentGroup!.DraggablePieces[0]); // a group has two
        Assert.Equal(1, _stage.Stage.Get<MainModel>().MatchSuccessCount);
    }

    [Fact]
    public void A_hint_from_an_animal_survives_a_kill_in_the_same_frame()
    {
        OpenSecond(hints: 0);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        _stage.Stage.Press(_stage.Stage.All<RewardedPopupVc>().Single().WatchButton.Button);
        // The game ends while the reward is being given, so the hint must already be saved at that
        // moment and not in a later frame.
        _stage.Stage.KillDuringReward();
        _stage.Stage.Start();
        Assert.Equal(1, Player.HintsCount);
    }

    [Fact]
    public void A_hint_pressed_while_a_piece_returns_to_the_deck_costs_nothing_and_the_next_one_works()
    {
        OpenSecond(hints: 1);
        // This point is far from the place of the piece, so letting go sends it back to the deck.
        _stage.Carry(_stage.Play.CurrentGroup!.DraggablePieces[0], _stage.Game.App.Screen.Size / 2 + new Vector2(400, 0)); // a group has two
        _stage.LetGo();
        // No time is stepped between letting go and this tap, since the piece has to be still on
        // its way.
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal((1, null), (Player.HintsCount, _stage.Play.DraggablePieceUsingInHint));
        // The second before this tap let the piece arrive, so the same button now works.
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.NotNull(Hinted);
    }

    [Fact]
    public void A_player_who_leaves_before_the_hint_appears_keeps_it()
    {
        OpenSecond(hints: 1);
        _stage.Game.Tap("Hint");
        // Escape follows the tap at once. The hint is paid for when it appears, not when the
        // button is pressed.
        _stage.Game.Type(Key.Escape);
        _stage.WaitFor("MainScreen");
        Assert.Equal(1, Player.HintsCount);
    }

    [Fact]
    public void A_long_absence_during_the_offer_of_a_hint_does_not_block_the_next_picture()
    {
        OpenSecond(hints: 0);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        // The absence closes the picture with the offer still open; the player is back in the menu
        // without pressing anything.
        _stage.Game.StayInBackground(1000);
        _stage.WaitFor("MainScreen");
        _stage.Open();
        _stage.Place(_stage.Play.CurrentGroup!.DraggablePieces[0]); // a group has two
        Assert.Equal(1, _stage.Stage.Get<MainModel>().MatchSuccessCount);
        // Given directly, so that the tap below uses a hint instead of bringing up the offer
        // again.
        Player.HintsCount = 1;
        _stage.Game.StepSeconds(1);
        _stage.Game.Tap("Hint");
        _stage.Game.StepSeconds(1);
        Assert.Equal(0, Player.HintsCount);
    }

    [Fact]
    public void The_first_picture_shows_how_to_drag_a_piece()
    {
        _stage.Open();
        Assert.False(_stage.View.Hint.Node.Active);
        Assert.Equal(0, Hand.Alpha);
        _stage.Game.StepSeconds(2.9);
        Assert.Equal(1, Hand.Alpha);
        var piece = _stage.Play.CurrentGroup!.DraggablePieces[0]; // a group has two
        // The middle of the screen is not the place of this piece, so it stays unplaced and the
        // hand has a reason to return.
        _stage.Carry(piece, _stage.Game.App.Screen.Size / 2);
        Assert.Equal(0, Hand.Alpha);
        // The hand stays hidden while the player holds a piece.
        _stage.Game.StepSeconds(5);
        Assert.Equal(0, Hand.Alpha);
        _stage.LetGo();
        _stage.Game.StepSeconds(3.5);
        Assert.Equal(1, Hand.Alpha);

        // Leaving now is reported as skipping the tutorial.
        _stage.Game.Type(Key.Escape);
        _stage.WaitFor("MainScreen");
        Assert.Single(_stage.Stage.Events, static e => e.StartsWith("g_tutorial_action", StringComparison.Ordinal) && e.Contains("skip"));
    }

    /// <summary>Opens the second picture, the first one that has hints.</summary>
    private void OpenSecond(int hints)
    {
        _stage.Stage.Get<PictavoProgressManager>().CompletedLevelsCount = 1;
        _stage.Open();
        // Set after opening, so that the test begins with exactly this number whatever opening
        // does to it.
        Player.HintsCount = hints;
    }
}
