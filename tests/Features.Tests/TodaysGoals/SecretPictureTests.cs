/*
 * Checks that the pictures and levels of the secret goals, the weekly events and the daily
 * calendar do not collide with each other or with the first levels of the catalogue. Each test
 * builds its level sources from the "levels" folder beside the test binaries, looks levels up by
 * address, week or date, and compares pictures, seeds or places. The tests share no state, so they
 * can run in any order.
 */
using Twinsight.Workshop.Catalogue;
using Twinsight.Workshop.Events;
using Twinsight.Workshop.Levels;
using Scene = Twinsight.Workshop.Levels.Scene;

namespace Twinsight.Features.Tests.TodaysGoals;

public sealed class SecretPictureTests
{
    [Fact]
    public void The_secret_levels_of_a_month_are_all_different()
    {
        string pictures = Path.Combine(AppContext.BaseDirectory, "levels");
        var secret = new GoalLevels(pictures);
        // Find takes the part of an address after the folder and its slash, hence the cut. A
        // missing level throws here, so that it cannot shorten the month and pass unnoticed.
        LevelSource[] month = [.. GoalLevels.AddressesOf(1)
            .Select(address => secret.Find(address[(GoalLevels.Folder.Length + 1)..]) ?? throw new InvalidDataException($"there is no {address}"))];
        Assert.Equal(month.Length, month.DistinctBy(level => (level.Picture, level.Seed)).Count());
        Assert.All(month, level => Assert.Equal(12, Scene.Read(level).Differences.Count));
        // A name must be two numbers counted from 1: "1/0" is below the range, "1/31" and "121/1"
        // are above it.
        Assert.All(["", "1", "0/1", "1/0", "1/31", "121/1", "1/1/1", "../1"], name => Assert.Null(secret.Find(name)));
    }

    [Fact]
    public void The_pictures_of_an_event_do_not_appear_in_the_calendar_of_the_same_week()
    {
        string pictures = Path.Combine(AppContext.BaseDirectory, "levels");
        var (events, days) = (new EventLevels(pictures), new DayLevels(pictures));
        for (int week = 140; week < 200; week++)
        {
            // OfType drops the levels that were not found, so up to two of the 17 may be missing.
            string[] shown = [.. Enumerable.Range(0, 17).Select(level => events.Find(week, level)?.Picture).OfType<string>()];
            Assert.InRange(shown.Length, 15, 17);
            Assert.Distinct(shown);
            Assert.Empty(shown.Intersect(EventCalendar.DaysOf(week).SelectMany(days.PicturesOn)));
        }
    }

    [Fact]
    public void No_day_repeats_a_place_of_the_day_before()
    {
        var levels = new DayLevels(Path.Combine(AppContext.BaseDirectory, "levels"));
        // Three addresses in a row make up one day.
        string[][] days = [.. DayLevels.Addresses.Select(address => levels.Find(address[(DayLevels.Folder.Length + 1)..])!.Place).Chunk(3)];
        // Appending the first day also compares the last day with it, because the calendar starts
        // over: days a, b, c give the pairs ab, bc and ca.
        Assert.All(days.Zip(days.Skip(1).Append(days[0])), static two => Assert.Empty(two.First.Intersect(two.Second)));
    }

    [Fact]
    public void New_players_get_pictures_in_events_goals_and_calendar_that_the_first_levels_do_not_use()
    {
        string pictures = Path.Combine(AppContext.BaseDirectory, "levels");
        string[] seen = [.. LevelCatalogue.PicturesInOrder(pictures).Take(24).Select(static picture => picture.Picture)];
        var events = new EventLevels(pictures);
        for (int week = 150; week < 200; week++)
            for (int i = 0; i < 5; i++) Assert.DoesNotContain(events.Find(week, i)?.Picture, seen);
        for (int day = 1; day <= 3; day++) Assert.DoesNotContain(new GoalLevels(pictures).Find($"1/{day}")?.Picture, seen);
        var days = new DayLevels(pictures);
        // 2024 is a leap year, so 366 days include 29 February.
        for (int day = 0; day < 366; day++) Assert.Empty(days.PicturesOn(new DateTime(2024, 1, 1).AddDays(day)).Intersect(seen));
    }
}
