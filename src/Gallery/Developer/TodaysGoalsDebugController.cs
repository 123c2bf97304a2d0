/*
 * Counts progress towards today's goals, moves the player between segments and shows the two
 * alerts about a missing secret level. Progress goes through the state sender, as events that the
 * goals then count. Segment changes instead edit the stored record and hand it back to Goals.Sync,
 * with a check whether the game accepted it. Failures are thrown as InvalidOperationException,
 * which DeveloperRows shows without logging an error.
 */
using Twinsight.TodaysGoals;

namespace Twinsight.Gallery;

/// <summary>The page "Today's goals" of the developer panel (F12): completes goals and changes the player's segment.</summary>
internal static class TodaysGoalsDebugController
{
    /// <summary>
    /// For actions that can't work without goals: it throws when the menu has another kind of goals
    /// or the wrapper has no controller yet.
    /// </summary>
    private static TodaysGoalsController Goals =>
        ProjectContext.Require<IMenuGoals>() is TodaysGoalsWrapper { Controller: { } goals } ? goals : throw new InvalidOperationException("Today's goals are not available.");

    private static TodaysGoalsAppStateSender Game => ProjectContext.Require<TodaysGoalsAppStateSender>();

    public static void Build(DeveloperRows rows)
    {
        rows.Title("Today");
        // Tests the wrapper itself instead of using Goals, because this runs repeatedly and has to
        // give a text, not an exception, before the goals are initialized.
        rows.AddStatus(static () =>
            ProjectContext.Require<IMenuGoals>() is TodaysGoalsWrapper { Controller.UiDataProvider: { Initialized.HasHappened: true } today }
            ? $"{today.State}: {string.Join(", ", today.Data.Goals.Select(static goal => $"{goal.Id} {goal.Value}/{goal.Goal}"))}"
            : "There are no goals yet.");
        rows.AddButtonRow("All goals", "Complete", static () =>
        {
            // Sends only what is missing: a goal at 7 of 10 receives 3.
            foreach (var goal in Goals.UiDataProvider.Data.Goals) Game.OnEventHandled(goal.Id, goal.Goal - goal.Value);
            return "All goals of today are reached.";
        });

        rows.Title("Progress towards goals");
        // Adds a row for each goal name the sender lists, whether or not it is among today's
        // goals. The typed value is added to the progress and doesn't replace it.
        foreach (string goal in TodaysGoalsAppStateSender.GetClientGoalsForDebugMenu())
            rows.Number(goal, 1, "Count", value =>
            {
                Game.OnEventHandled(goal, value);
                return $"{value} was added to {goal}.";
            });

        rows.Title("Player segment");
        var segment = rows.AddRow("How much the player plays");
        rows.AddButton(segment, "Less", static () => ChangeSegment(-1));
        rows.AddButton(segment, "More", static () => ChangeSegment(1));
        // A step of 0 stores the record again with its present segment, which makes the game
        // process it anew.
        rows.AddButtonRow("Reload the saved data", "Reload", static () => ChangeSegment(0));

        rows.Title("Alerts");
        rows.AddButtonRow("No secret level: offline", "Show", static () => ShowPopup(TodaysGoalsPopupData.GetNoInternetPopupData()));
        rows.AddButtonRow("No secret level: something is wrong", "Show", static () => ShowPopup(TodaysGoalsPopupData.GetSmthWrongPopupData()));
    }

    /// <summary>
    /// Moves the segment by the step and undoes the move if the game refuses it. From index 2, a
    /// step of 1 tries 3 and reports segment 4, since texts count from 1. If 3 is unknown, index 2
    /// is stored again and the error says that there is no segment above 3.
    /// </summary>
    private static string ChangeSegment(int step)
    {
        var record = Goals.Sync.GetTodaysGoalsData() ?? throw new InvalidOperationException("There are no goals yet.");
        int before = record.Data.ActualSegmentIndex;
        if (!Take(before + step))
        {
            Take(before);
            throw new InvalidOperationException($"There is no segment {(step < 0 ? "below" : "above")} {before + 1}.");
        }
        return $"The player is in segment {before + step + 1}.";

        // Returns whether the game kept the segment. Index and date have to be set before the
        // record is handed over, and the index is then read back from the same object.
        bool Take(int kind)
        {
            record.Data.ActualSegmentIndex = kind;
            // Today's date as the last evaluation keeps the game from choosing another segment today.
            record.Data.CalculateSegmentDate = TodaysGoalsTimeController.ToUnixTimestamp(App.Current.Clock.LocalNow.Date);
            Goals.Sync.SetTodaysGoalsDataForMigration(record);
            // The game replaces an unknown segment with the default one.
            return record.Data.ActualSegmentIndex == kind;
        }
    }

    /// <summary>
    /// Shows the popup through the game's own request for a level start error and returns its
    /// reason as the result line.
    /// </summary>
    private static string ShowPopup(TodaysGoalsPopupData popup)
    {
        // A second alert can't happen in the game, and the screen behind it wouldn't be blurred.
        if (QuorUi.WindowsManager?.IsOpened<AlertPopupController>() == true) throw new InvalidOperationException("An alert is already open: close it first.");
        Game.RequestLevelStartError(popup);
        return popup.Reason.ToString();
    }
}
