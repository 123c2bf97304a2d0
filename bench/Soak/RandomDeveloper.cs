using System.Text.Json.Nodes;
using Twinsight.DailyChallenge;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Makes random changes to a running game, like a developer with the developer panel (F12).</summary>
internal sealed class RandomDeveloper(Random random)
{
    /// <summary>Makes one random change, and returns a description of it.</summary>
    public string ChangeSomething() => ProjectContext.GetInstance<DailyChallengeController>() == null
        || ProjectContext.GetInstance<AbControllerTws>() is not { AllTestsStarted.HasHappened: true } ? "finds no running game to change"
        : random.Next(4) switch
        {
            0 => ChangePlayer(),
            1 => WinDays(),
            _ => ChangeValue(),
        };

    /// <exception cref="FaultException">The calendar doesn't show the won days.</exception>
    private string WinDays()
    {
        var days = ProjectContext.Require<DailyChallengeController>().Data;
        var month = DailyChallengeTimeManager.Today.AddMonths(-random.Next(3));
        if (random.Next(4) == 0)
        {
            days.ResetMonth(month);
            return $"resets {month:MMMM}";
        }
        int before = days.GetCompletedDaysForMonth(month), won = days.CompleteDays(month, random.Next(1, 32)), now = days.GetCompletedDaysForMonth(month);
        return now == before + won ? $"wins {won} days of {month:MMMM}" : throw new FaultException($"{month:MMMM} had {before} completed days, {won} more were won, and now it has {now}.");
    }

    private string ChangeValue()
    {
        var remoteConfig = ProjectContext.Require<QuorConfig>();
        if (!remoteConfig.IsConfigLoaded()) return "finds no values to change";
        var (name, value) = RandomRemoteValues.ChooseValue(random);
        remoteConfig.SetMockConfig(new JsonObject { [name] = value }.ToJsonString());
        ProjectContext.Require<GameSwitches>().Set(ProjectContext.Require<AbControllerTws>());
        return $"changes {name} to {value}";
    }

    /// <summary>Changes the player's id for the servers from the next start on.</summary>
    private string ChangePlayer()
    {
        QuorAppControllerTws.Instance.Quid = $"player-{random.Next(3)}";
        return $"changes the player's id to {QuorAppControllerTws.Instance.Quid}";
    }
}
