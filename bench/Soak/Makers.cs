/*
 * Changes the state of a running game at random and returns a phrase that says what was done.
 * Meddle first makes sure that the calendar's controller exists and the tests have started, then
 * picks one change: a remote value in half of the cases, the calendar or the player's id in a
 * quarter each. Only the calendar change checks its own result, and throws when the counts
 * disagree.
 */
using System.Text.Json.Nodes;
using Twinsight.DailyChallenge;
using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>What makers do to a running game, as with their panel.</summary>
internal sealed class Makers(Random random)
{
    /// <summary>Does one of these things, and says which.</summary>
    public string Meddle() => ProjectContext.GetInstance<DailyChallengeController>() == null
        || ProjectContext.GetInstance<AbControllerTws>() is not { AllTestsStarted.HasCome: true } ? "finds no game to change"
        : random.Next(4) switch
        {
            0 => ChangePlayer(),
            1 => WinDays(),
            _ => ChangeValue(),
        };

    /// <exception cref="FaultException">The calendar does not show them.</exception>
    private string WinDays()
    {
        var days = ProjectContext.Require<DailyChallengeController>().Data;
        // Next(3) gives 0 to 2, so this is the current month or one of the two before.
        var month = DailyChallengeTimeManager.Today.AddMonths(-random.Next(3));
        if (random.Next(4) == 0)
        {
            days.ResetMonth(month);
            return $"has {month:MMMM} begun anew";
        }
        // The order matters: the days are counted, won, and counted again. With 10 done and 5
        // reported as won, 15 must be done now; the number asked for, 1 to 31, is not compared.
        int before = days.GetCompletedDaysForMonth(month), won = days.CompleteDays(month, random.Next(1, 32)), now = days.GetCompletedDaysForMonth(month);
        return now == before + won ? $"has won {won} days of {month:MMMM}" : throw new FaultException($"Of {month:MMMM} {before} days were done, {won} were won, and {now} are done.");
    }

    private string ChangeValue()
    {
        var remote = ProjectContext.Require<QuorConfig>();
        if (!remote.IsConfigLoaded()) return "finds no values to change";
        var (name, value) = Rules.ChooseValue(random);
        // Subscribed before the values are set, so that an update raised during that call is not
        // missed.
        remote.ConfigUpdated += Take;
        remote.SetMockConfig(new JsonObject { [name] = value }.ToJsonString());
        return $"has {name} changed to {value}";

        void Take()
        {
            // Unsubscribes itself, or handlers would pile up with each change.
            remote.ConfigUpdated -= Take;
            ProjectContext.Require<GameSwitches>().Set(ProjectContext.Require<AbControllerTws>());
        }
    }

    /// <summary>It holds from the next start on.</summary>
    private string ChangePlayer()
    {
        QuorAppControllerTws.Instance.Quid = $"player-{random.Next(3)}";
        return $"is {QuorAppControllerTws.Instance.Quid} for the servers";
    }
}
