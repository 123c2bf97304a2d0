/*
 * Drives a drop-down list by mouse and by keyboard on a simulated stage and checks what it
 * chooses, reports and closes. Each test puts a list whose callback writes the chosen index to the
 * stage's recorded events. Input only takes effect with the game's frames, so taps are followed by
 * steps before positions are read.
 */
namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class DropDownTests : IDisposable
{
    private readonly ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(20)]
    [InlineData(700)] // not enough space below
    public void The_entries_of_a_drop_down_list_can_be_clicked_wherever_it_opens(float top)
    {
        // The drop-down list is inside a scroll area that is no higher than the closed list.
        var area = new Node("Area", _stage.Screen).At(20, top, 300, 50).Add(new ScrollArea());
        area.Content.Height = 50;
        var list = Put(area.Content, count: 3);
        _stage.Game.Step();
        _stage.Game.Tap("DropDown");
        _stage.Game.Step(2);
        Node view = _stage.Game.Find("List"), last = _stage.Game.Find("Entry 2");
        // The lower left corners coincide, so the last entry lies fully inside the opened list and
        // isn't cut off by the low scroll area.
        Assert.Equal(view.ToScreen(view.Rect.Min), last.ToScreen(last.Rect.Min));
        _stage.Game.Tap("Entry 2");
        Assert.Equal((2, false), (list.Chosen, list.IsOpen));
        _stage.Game.Tap("DropDown");
        _stage.Game.Step(2);
        // A tap outside closes the list and keeps the choice.
        _stage.Game.TapAt(new Vector2(900, 400));
        Assert.Equal((2, false), (list.Chosen, list.IsOpen));
        // Clicks are recorded too, so they are filtered out; the choice itself must be reported
        // once.
        Assert.Equal("2", Assert.Single(_stage.RecordedEvents, static heard => heard != "click"));
    }

    [Fact]
    public void The_keyboard_finds_an_entry_among_thousands()
    {
        var list = Put(_stage.Screen, count: 10_000);
        var game = _stage.Game;
        game.Step();
        game.App.Input.Focus.Set(list);
        Choose(static () => { }, 0);
        Choose(() => game.Type(Key.End), 9999);
        // A page is eight entries here: 9999 - 8 = 9991.
        Choose(() => game.Type(Key.PageUp), 9991);
        Choose(() => game.Type(Key.Down), 9992);
        Choose(() =>
        {
            game.Type("level");
            game.Type(Key.Space); // part of the typed text, so it doesn't choose an entry
            game.Type(" 77");
            game.StepSeconds(2);
            Assert.NotNull(_stage.Screen.GetBelow<RecyclingList>()?.CellOf(77));
        }, 77);
        game.Type(Key.Enter);
        game.Type(Key.Up);
        game.Type(Key.Escape);
        // The list uses up the Escape key, so nothing behind it sees the key as pressed.
        Assert.Equal((77, false, false), (list.Chosen, list.IsOpen, game.App.Input.WasPressed(Key.Escape)));

        // Opens the list with Enter, moves with the given keys and confirms with Enter. The focus
        // must be back on the list afterwards, or the next call couldn't open it.
        void Choose(Action find, int expected)
        {
            game.Type(Key.Enter);
            Assert.True(list.IsOpen);
            find();
            game.Type(Key.Enter);
            Assert.Equal((expected, false, list), (list.Chosen, list.IsOpen, game.App.Input.Focus.Control));
        }
    }

    private DropDown Put(Node parent, int count) => DropDown.Put(
        parent, [.. Enumerable.Range(0, count).Select(static i => Words.Plain($"Level {i}"))], i => _stage.RecordedEvents.Add($"{i}")).At(0, 0, 300);
}
