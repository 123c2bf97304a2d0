/*
 * Queries the daily challenge of a started game for its available days and for the package with
 * the cups, and checks the counting of months. The package test removes the file and puts it back
 * to follow both ways in which a caller can get the path.
 */
using Twinsight.DailyChallenge;

namespace Twinsight.Extras.Tests;

public sealed class DailyQuestionsTests : IDisposable
{
    private readonly GameStage _stage = new();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_remaining_days_and_the_cups_can_be_queried()
    {
        _stage.Start();
        var dailyChallenge = _stage.Get<DailyChallengeController>();
        var today = DailyChallengeTimeManager.Today;
        dailyChallenge.Data.CompleteDays(today.AddMonths(-1), 30);
        dailyChallenge.Data.UpdateProgressForDay(today, 1);
        dailyChallenge.Data.UpdateProgressForDay(today.AddDays(-1), 0.5f);
        Assert.Equal(28 + 31 + 30, dailyChallenge.Data.GetAvailableDays());

        // The package is there, so its path is returned directly and the callback is not needed.
        string package = dailyChallenge.GetCupsQvrPath(static _ => { });
        byte[] cups = File.ReadAllBytes(package);
        File.Delete(package);
        var told = new List<string>();
        // With the file gone the path comes through the callback instead, and not before the file
        // exists again.
        Assert.Equal("", dailyChallenge.GetCupsQvrPath(told.Add));
        _stage.Game.Step(2);
        Assert.Empty(told);
        File.WriteAllBytes(package, cups);
        _stage.Game.Step(2);
        Assert.Equal([package], told);
    }

    [Fact]
    public void Months_are_counted_across_the_end_of_a_year_in_both_directions()
    {
        // The dates are only 63 days apart but touch four calendar months, and both end months
        // count.
        DateTime first = new(2025, 11, 30), last = new(2026, 2, 1);
        Assert.Equal([11, 12, 1, 2], DailyChallengeExtensions.MonthsBetween(first, last).Select(static month => month.Month));
        Assert.Equal(DailyChallengeExtensions.MonthsBetween(first, last), DailyChallengeExtensions.MonthsBetween(last, first));
    }
}
