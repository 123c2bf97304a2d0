/*
 * Plays through the postcard screen, where each card is a stage and each letter on it a level that
 * disappears once won. The constructor starts an event with two cards of five levels and a
 * finished tutorial, so a test only records wins, opens the screen and works the strip of cards.
 * Level ids count from 0 and letter names from 1. The waits in Open, Press and Drag matter: they
 * are long enough for a card to turn, yet short enough to see the state before a win is played.
 */
namespace Twinsight.LiveOps.Tests;

public sealed class PostcardTests : IDisposable
{
    private readonly EventsStage _stage = new();

    public PostcardTests()
    {
        _stage.Server.Event["seasonal_type"] = 1;
        // Two cards with five levels each, and hints as a reward within the first card.
        _stage.Server.Packs["packs/72.qvr"] = EventServer.LevelsPack(10, medals: [5, 10]);
        _stage.Start();
        _stage.Events.CompleteTutorial(LiveOpsEventType.postcard);
    }

    /// <summary>
    /// PlayAction is static and outlives the stage, so a counter set by one test would go on
    /// counting in the next.
    /// </summary>
    public void Dispose()
    {
        ClickSound.PlayAction = null;
        _stage.Dispose();
    }

    private string? Screen => _stage.Events.WindowsManager.GetTop()?.ScreenId;

    private Headless Game => _stage.Game;

    /// <summary>
    /// Throws if the strip is missing, so a screen that failed to open is named as the cause
    /// instead of a null further on.
    /// </summary>
    private PostcardStrip Strip => Game.Find("Postcards").Get<PostcardStrip>() ?? throw new InvalidOperationException("There are no postcards.");

    [Fact]
    public void Letters_disappear_when_their_levels_are_won_and_any_remaining_level_can_be_played()
    {
        _stage.Win(0);
        _stage.Win(3);
        Open();
        // Levels 0 and 3 are won, so letters 1 and 4 are gone and the counter shows 2 of 5.
        Assert.Equal([false, true, true, false, true], Strip.Stages[0].Letters.Select(letter => letter.Node.Active));
        Assert.Equal("2/5", Game.Find("Cards").Children[0].Find("Face/Counter")?.GetBelow<Text>()?.Content);
        _stage.Heard.Clear();
        // Without a choice the button plays the first level left, "/ev7/l1". After a tap on letter
        // 5 the same button plays "/ev7/l4".
        Press("Foot/Button");
        Press("Letter 5");
        Press("Foot/Button");
        Assert.Equal(["play /ev7/l1", "play /ev7/l4"], _stage.Heard);
    }

    [Fact]
    public void A_click_beside_the_cards_hides_the_level_preview()
    {
        Open();
        var bubble = Game.Find("Preview").Get<LiveOpsLevelPreviewController>();
        Assert.True(bubble?.IsShown);
        Game.TapAt(new Vector2(60, 600));
        Game.StepSeconds(0.5);
        Assert.False(bubble?.IsShown);
        Press("Letter 1");
        Assert.True(bubble?.IsShown);
    }

    [Fact]
    public void After_a_win_the_letter_of_that_level_flies_away()
    {
        // Only the latest win is played on the screen: letter 2 is missing from the start, while
        // letter 3 is still there after half a second and gone 1.5 seconds later.
        _stage.Win(1);
        _stage.Win(2);
        Open(LiveOpsScreenPlacement.WinScreen);
        Assert.Equal([true, false, true, true, true], Strip.Stages[0].Letters.Select(letter => letter.Node.Active));
        Game.StepSeconds(1.5);
        Assert.Equal([true, false, false, true, true], Strip.Stages[0].Letters.Select(letter => letter.Node.Active));
    }

    [Fact]
    public void Cards_can_be_swiped_and_spring_back_at_the_ends()
    {
        Open();
        int sounds = 0;
        ClickSound.PlayAction = () => sounds++;
        Drag(-200);
        // The second card can be looked at before its levels are open, so it offers the way back
        // instead of the play button.
        Assert.Equal((1, true, false), (Strip.Current, Strip.Back.Node.Active, Strip.Play.Node.Active));
        // Letters on a card at the side can't be clicked.
        var letter = Strip.Stages[0].Letters[4].Node;
        Game.TapAt(letter.ToScreen(letter.Rect.Middle));
        Drag(-200);
        Assert.Equal(1, Strip.Current);
        // The button leads back to the first card, so the drag after it pulls against the start of
        // the strip. Had that drag or the one at the other end turned a card, the count of sounds
        // below would be higher.
        Press("Foot/Button");
        Drag(200);
        Assert.Equal((0, true), (Strip.Current, Strip.Play.Node.Active));
        Assert.Equal(0, Game.Find("Cards").Offset.X);
        // One sound for the turned card, and one for the button.
        Assert.Equal(2, sounds);
        Game.Type(Key.Escape);
        Game.StepSeconds(1);
        Assert.Equal((null, "menu"), (Screen, _stage.Heard[^1]));
    }

    /// <summary>
    /// Three wins bring the hints within the first card, so the strip stays on card 0. Five wins
    /// finish that card, and the strip moves on to card 1.
    /// </summary>
    [Theory]
    [InlineData(3, 0)]
    [InlineData(5, 1)]
    public void A_reward_is_celebrated_on_its_card_before_the_player_can_continue(int won, int next)
    {
        for (int i = 0; i < won; i++) _stage.Win(i);
        Open(LiveOpsScreenPlacement.WinScreen);
        Assert.Equal(("event_screen", 0), (Screen, Strip.Current));
        // Escape doesn't skip the celebration, not even after another window has covered it for a while.
        Game.Type(Key.Escape);
        var windows = _stage.Events.WindowsManager;
        windows.Open<LiveOpsEventTutorialPopUpVc, EventTutorialSettings>(new EventTutorialSettings(_stage.Event, new EventScreenSettings()), isPopup: true);
        Game.StepSeconds(0.5);
        windows.Back();
        Game.StepSeconds(0.5);
        Game.Type(Key.Escape);
        Assert.Equal("event_screen", Screen);
        Game.StepUntil(() => Screen == "event_reward_popup", most: 5);
        Game.StepSeconds(1);
        // One Escape is enough for the popup. The others must not close the event screen behind
        // it.
        for (int i = 0; i < 3; i++) Game.Type(Key.Escape);
        Game.StepSeconds(2);
        Assert.Equal(("event_screen", next, true), (Screen, Strip.Current, Strip.Play.Node.Active));
        _stage.Heard.Clear();
        Press("Foot/Button");
        // Level ids count from 0, so the number of wins is also the id of the next level: after
        // three wins it is "/ev7/l3".
        Assert.Equal([$"play /ev7/l{won}"], _stage.Heard);
    }

    [Fact]
    public void After_winning_the_event_all_cards_can_be_viewed()
    {
        for (int i = 0; i < 10; i++) _stage.Win(i);
        Open(LiveOpsScreenPlacement.WinScreen);
        Game.StepUntil(() => Screen == "event_reward_popup", most: 5);
        Game.StepSeconds(1);
        Game.Type(Key.Escape);
        Game.StepSeconds(1);
        // Next stays available on the last card and leads round to the first, hence the order 1,
        // 0, 1.
        foreach (int card in new[] { 1, 0, 1 })
        {
            Assert.Equal((card, true), (Strip.Current, Strip.Next.Node.Active));
            Press("Foot/Button");
        }
    }

    private void Open(LiveOpsScreenPlacement from = LiveOpsScreenPlacement.Banner)
    {
        _stage.Events.OpenLiveOpsEventScreen(from);
        Game.StepSeconds(0.5);
    }

    private void Press(string name)
    {
        Game.Tap(name);
        Game.StepSeconds(0.7);
    }

    /// <summary>
    /// A negative way drags to the left, towards later cards. The drag starts at a fixed point, so
    /// it depends on where the cards lie in the stage's window.
    /// </summary>
    private void Drag(float way)
    {
        Game.Drag(new Vector2(500, 420), new Vector2(500 + way, 420));
        Game.StepSeconds(0.7);
    }
}
