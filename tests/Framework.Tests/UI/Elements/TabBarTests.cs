/*
 * Checks a tab bar through its controller and through the nodes it puts on the test stage. Both
 * tests build the bar with Put, choose its tabs with SetButtons and read the selected tab back
 * with Lit. What the bar reports goes into the stage's event list, so order and number of the
 * calls can be compared as text.
 */
using static Twinsight.Framework.UI.Elements.TabBarButtonType;

namespace Twinsight.Framework.Tests.UI.Elements;

public sealed class TabBarTests : IDisposable
{
    private ElementStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Clicking_another_tab_plays_a_sound_and_selects_it_and_every_click_is_reported()
    {
        var bar = Put();
        bar.SetButtons([Main, DailyChallenge], Main);
        // Both callbacks note which tab is lit at the moment they run. This shows that the sound
        // comes before the selection moves and the report after it.
        bar.Subscribe(type => _stage.RecordedEvents.Add($"{type}, {Lit()}"), () => _stage.RecordedEvents.Add($"sound, {Lit()}"));
        _stage.Game.Step();
        _stage.Game.Tap("DailyChallenge");
        _stage.Game.Tap("DailyChallenge");
        // The second tap hits the tab that is already lit: it is reported again, but without a
        // sound.
        Assert.Equal(["sound, Main", "DailyChallenge, DailyChallenge", "DailyChallenge, DailyChallenge"], _stage.RecordedEvents);
        bar.Unsubscribe();
        _stage.Game.Tap("Main");
        Assert.Equal((3, "DailyChallenge"), (_stage.RecordedEvents.Count, Lit()));

        ThemeManager.ThemeStatic = 1;
        Assert.Equal(Tones.CoralText, _stage.Game.Find("DailyChallenge").GetBelow<Text>()!.Color);
    }

    [Theory]
    [InlineData(false, "FirstEmpty Main Empty DailyChallenge Empty Statistic LastEmpty")]
    [InlineData(true, "Main DailyChallenge Statistic")]
    public void On_tablets_the_tabs_have_gaps_between_them(bool isPhone, string order)
    {
        // The field already holds a stage, so it is released before the one with the wanted layout
        // takes its place.
        _stage.Dispose();
        _stage = new ElementStage(isPhone);
        var bar = Put();
        bar.SetButtons([Main, Statistic], Main);
        // When the number of tabs stays the same, SetButtons changes only the selected tab.
        bar.SetButtons([Main, DailyChallenge], Statistic);
        Assert.Equal("Statistic", Lit());
        bar.SetButtons([Main, DailyChallenge, Statistic], Main);
        Assert.Equal(order, string.Join(' ', _stage.Game.Find("Tabs/Buttons").Children.Select(n => n.Name)));
    }

    private TabBarController Put() => TabBar.Put(_stage.Screen,
        (Main, "home", Words.Plain("Main")), (DailyChallenge, "calendar", Words.Plain("Daily")), (Statistic, "trophy", Words.Plain("Awards")));

    /// <summary>
    /// Two lit tabs would give two names, such as "Main Statistic", and fail the comparison.
    /// </summary>
    private string Lit() => string.Join(' ', _stage.Game.Find("Tabs").AllBelow<TabBarButton>().Where(b => b.State).Select(b => b.Type));
}
