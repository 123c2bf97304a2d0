/*
 * Tests which device wins when two have different goal progress, and what happens to the goals
 * when the other device's data arrives. GoalsStage plays a device: a second stage earns progress
 * and hands out its sync data, which the stage under test then takes in. The second stage is
 * disposed before the first one starts, so the two never run at the same time.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Features.Tests.TodaysGoals;

/// <summary>Tests synchronizing the daily goals with another device.</summary>
public sealed class SyncTests : IDisposable
{
    private readonly GoalsStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The sequence counts before the level index, and a completed, started or half-done level
    /// breaks a tie. Having looped outweighs both numbers: "1 0 again" beats "9 0".
    /// </summary>
    [Theory]
    [InlineData("2 0", "1 5", true)]
    [InlineData("1 3", "1 2", true)]
    [InlineData("1 2", "1 3", false)]
    [InlineData("1 2 won", "1 2", true)]
    [InlineData("1 2", "1 2 won", false)]
    [InlineData("1 2 begun", "1 2", true)]
    [InlineData("1 0 again", "9 0", true)]
    [InlineData("9 0", "1 0 again", false)]
    [InlineData("1 2 begun half", "1 2 begun", true)]
    public void The_device_with_more_progress_in_the_secret_levels_wins(string other, string own, bool isTaken)
    {
        Assert.Equal(isTaken, TodaysGoalsSync.IsFurther(Read(other), Read(own), withProgress: true));

        // Reads the sequence, the level index and then optional words. "1 2 begun half" is
        // sequence 1, index 2, started, with progress 0.5; "won" implies started.
        static TodaysGoalsLevelsProviderData Read(string text)
        {
            string[] parts = text.Split(' ');
            return new TodaysGoalsLevelsProviderData
            {
                ActualSequence = int.Parse(parts[0]), ActualLevelIndex = int.Parse(parts[1]), WasLooped = parts.Contains("again"), IsLevelCompleted = parts.Contains("won"),
                IsLevelStarted = parts.Contains("begun") || parts.Contains("won"), ActualProgress = parts.Contains("half") ? 0.5f : 0,
            };
        }
    }

    [Fact]
    public void Data_of_another_device_is_applied_as_soon_as_the_goals_are_loaded()
    {
        TodaysGoalsSyncData state;
        using (var other = new GoalsStage())
        {
            other.Start();
            var goal = other.Ui.Data.Goals[0];
            other.Player.Do(goal.Id, goal.Goal);
            state = other.Goals.Sync.GetTodaysGoalsData()!; // not null: the goals are loaded
        }
        var level = new TodaysGoalsLevelsProviderData { ActualSequence = 3, ActualLevelIndex = 4 };

        // With zero seconds the goals are not loaded yet, which the null below proves. The synced
        // data must therefore wait until the next second of game time.
        _stage.Start(seconds: 0);
        Assert.Null(_stage.Goals.Sync.GetTodaysGoalsData());
        _stage.Goals.Sync.SyncData(state with { LevelsProviderData = level }, needSyncLevelProgress: false);
        _stage.Game.StepSeconds(1);
        Assert.True(_stage.Ui.Data.Goals[0].IsComplete);
        _stage.Ui.OnPlayClick();
        // Sequence 3 in the address can come only from the synced data.
        Assert.Equal("/tdg/3/6", _stage.Player.Requests[^1]);
        Assert.Single(_stage.Reports("tdg_sync"));
    }

    [Fact]
    public void A_goal_completed_on_both_devices_stays_completed_when_the_other_one_has_a_harder_goal()
    {
        TodaysGoalsSyncData state;
        using (var other = new GoalsStage())
        {
            other.Start();
            // The wins must come before the next day's start in ReachFirstGoal, since they are
            // what makes the other device's goal harder.
            other.Player.WinLevels(5);
            state = ReachFirstGoal(other);
        }
        ReachFirstGoal(_stage);
        // Remembered before synchronizing, because the harder goal then replaces this one.
        int goal = _stage.Ui.Data.Goals[0].Goal;

        _stage.Goals.Sync.SyncData(state, needSyncLevelProgress: false);
        Assert.True(_stage.Ui.Data.Goals[0].Goal > goal);
        Assert.True(_stage.Ui.Data.Goals[0].IsComplete);

        static TodaysGoalsSyncData ReachFirstGoal(GoalsStage stage)
        {
            stage.Start(days: 1);
            var goal = stage.Ui.Data.Goals[0];
            stage.Player.Do(goal.Id, goal.Goal);
            return stage.Goals.Sync.GetTodaysGoalsData()!; // not null: the goals are loaded
        }
    }
}
