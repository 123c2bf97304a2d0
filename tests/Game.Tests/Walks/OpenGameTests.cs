namespace Twinsight.Game.Tests.Walks;

/// <summary>Compares a game that stays open while the computer sleeps with one that is started afterwards.</summary>
public sealed class OpenGameTests
{
    // Wins some levels, and reads the tutorials of the calendar and the tournament.
    private static readonly string[] FirstDay =
    [
        "> start; win; press Menu; wait 3; play Default; win; press Menu; wait 3; play Default; win; press Menu; wait 3",
        "> press DailyChallenge; type Escape; type Escape; wait 2",
        "> press Slots/Foot/Button; press Popup/Buttons/Button; press Popup/Buttons/Button; press Popup/Buttons/Button; type Escape; wait 2",
    ];

    // The buttons of the menu that lead to the other screens.
    private static readonly string[] Buttons = ["DailyChallenge", "trophy", "Slots/Foot/Button", "Event/Foot/Button"];

    [Theory]
    // The next day, and the first day of the next month, when another event and another tournament are running.
    [InlineData(1)]
    [InlineData(17)]
    public void A_game_that_stays_open_for_days_shows_the_same_as_one_that_was_just_started(int days) =>
        Assert.Equal(Look($"> start {days}; wait 5"), Look($"> asleep {days}; wait 5"));

    [Fact]
    public void An_open_game_shows_the_same_as_before_when_a_clock_that_was_ahead_is_corrected() =>
        Assert.Equal(Look("> wait 15"), Look("> asleep 5; wait 5; asleep -5; wait 10"));

    /// <summary>Plays the first day, lets some days pass, and returns what the player then sees in the menu and on the screens behind it.</summary>
    private static List<string> Look(string pass)
    {
        using var walker = new Walker();
        string story = walker.Walk([.. FirstDay, pass]);
        var seen = new List<string>(walker.Rows);
        foreach (string button in Buttons)
        {
            walker.Walk([$"> press {button}; wait 3"]);
            seen.AddRange([button, .. walker.Rows]);
            story = walker.Walk(["> type Escape; wait 3"]);
        }
        Assert.DoesNotContain("  STUCK: ", story);
        return seen;
    }
}
