/*
 * Moves the running event's levels forward by sending progress and completion through the state
 * sender. Levels and Next derive from Current and are evaluated again on each use, so the rows
 * follow an event that starts or ends while the page is open. DebugMapsBuilder adds its own rows
 * at the end.
 */
using System.Globalization;
using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>The page "Events" of the developer panel (F12): wins levels of the running event and opens a test map.</summary>
internal static class EventDeveloperPage
{
    private static LiveOpsAppStateSender Game => ProjectContext.Require<LiveOpsAppStateSender>();

    public static void Build(DeveloperRows rows)
    {
        rows.Title("The current event");
        rows.AddStatus(static () => Current is { } ev ? $"{ev.Id}: {ev.State}, {Levels.Count(static level => level.State == LiveOpsLevelState.Complete)}"
            + $" of {Levels.Count} levels done" : "No event is running.");
        rows.Number("Win the next levels", 1, "Win", static count =>
        {
            int done = 0;
            // Next is read again in each round and moves on because the level just completed no
            // longer matches. With a count of 5 and two open levels, done ends at 2.
            for (; done < count && Next is { } level; done++)
            {
                Game.DebugInvokeLiveOpsLevelProgressChanged(level.LevelId, 1);
                Game.DebugInvokeLiveOpsLevelComplete(level.LevelId, 1, 60);
            }
            return $"{done} levels were won. Open the event again to see this.";
        });
        rows.Number("Next level: progress in %", 50, "Set", static percent =>
        {
            var level = Next ?? throw new InvalidOperationException("There are no more levels to win.");
            // The clamp keeps progress below 1, so 150 is sent as 0.99. Dividing by 100f avoids
            // integer division, which would give 0.
            Game.DebugInvokeLiveOpsLevelProgressChanged(level.LevelId, Math.Clamp(percent, 0, 99) / 100f);
            return string.Create(CultureInfo.InvariantCulture, $"The progress of level {level.LevelNum} is {percent} percent.");
        });
        DebugMapsBuilder.Build(rows);
    }

    private static LiveOpsEvent? Current => ProjectContext.Require<LiveOpsController>().CurrentEvent;

    private static IReadOnlyList<LiveOpsLevel> Levels => Current?.GetAllLevels() ?? [];

    private static LiveOpsLevel? Next => Levels.FirstOrDefault(static level => level.State != LiveOpsLevelState.Complete);
}
