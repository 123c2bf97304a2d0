/*
 * Controls the level being played and the player's place on the ladder, the two sections that
 * Build adds. Level actions get their game from GetRunningGame, which throws if there is none, and
 * DeveloperRows shows that message as the result. Ladder actions change the saved progress first
 * and then pass their message through AnnounceNewProgress, whose alert leads to GoToMenu. Indexes
 * start at 0 in the code and at 1 in the texts.
 */
using Twinsight.DailyChallenge;
using Twinsight.LiveOps;

namespace Twinsight.Gallery;

/// <summary>The page "Levels" of the developer panel (F12): ends the current level and moves the player to any place on the ladder.</summary>
internal static class LevelDeveloperPage
{
    private static GameModeController Modes => ProjectContext.Require<GameModeController>();

    private static DefaultProgressManager Ladder => ProjectContext.Require<DefaultProgressManager>();

    public static void Build(DeveloperRows rows)
    {
        rows.Title("This level");
        // Runs when the page is built and then about twice a second, so a missing game or level
        // has to give a text here instead of the exception that GetRunningGame throws.
        rows.AddStatus(static () => ProjectContext.GetInstance<GameController>() is { Actual: { } level } game
            ? $"{game.Mode} {level.Index + 1}: {level.Id}, {game.ImageStatuses.Count(static image => image.Value)} found"
            : "No level is running.");
        rows.AddButtonRow("Find all differences", "Win", static () =>
        {
            GetRunningGame().DebugWin();
            // A level that still counts as being played after DebugWin was not won, so this
            // becomes an error in the result line.
            return Modes.IsPlayingLevel ? throw new InvalidOperationException("The level is lost: keep playing first.") : "All differences are found.";
        });
        rows.AddButtonRow("Lose the last life", "Lose", static () =>
        {
            GetRunningGame().Lose();
            return "The level is lost.";
        });
        rows.AddButtonRow("Level id in the status bar", "Show", static () =>
        {
            var bar = App.Current.Find<BaseStatusBar>() ?? throw new InvalidOperationException("There is no status bar.");
            string url = GetRunningGame().Actual?.Id ?? "";
            bar.SetDebugUrlText(url);
            return url;
        });

        rows.Title("The ladder");
        rows.AddStatus(static () => $"The next level is {Ladder.GetActualLevelIndex() + 1} of {ProjectContext.Require<LevelsContent>().LadderLength}.");
        rows.Number("Win next levels with gold", 5, "Win", static count =>
        {
            // The index is read before the levels are completed, because the message reports the
            // difference: from index 10 to 15 makes 5 levels. The returned value then limits which
            // premium levels are completed.
            int before = Ladder.GetActualLevelIndex(), last = ProjectContext.Require<DefaultGameModeStrategy>().DebugForcedCompleteLevels(count);
            ProjectContext.Require<PremiumGameModeStrategy>().CompleteLevelsBeforeIndex(last);
            return AnnounceNewProgress($"{Ladder.GetActualLevelIndex() - before} levels and the premium levels before them were won.");
        });
        // Shared by the two rows below: the switch writes it, and "Go" reads its value at the
        // moment of the press. It is off again whenever the page is rebuilt.
        bool hasRecords = false;
        rows.Number("Go to a level", 20, "Go", number =>
        {
            var catalogues = ProjectContext.Require<DownloadContentController>();
            // The field counts from 1, so 20 passes 19 here, and the message adds 1 to the
            // ladder's index again.
            catalogues.ProgressManager.DebugSetForceCompletedLevels(number - 1, catalogues.LevelsContent, hasRecords);
            return AnnounceNewProgress($"The player is at level {Ladder.GetActualLevelIndex() + 1}. All earlier levels are won.");
        });
        rows.Switch("… and set the levels' counters", hasRecords, isOn => hasRecords = isOn);
    }

    /// <summary>Shows an alert that the player's progress has changed. Both of its buttons lead to the menu, which shows the new progress.</summary>
    private static string AnnounceNewProgress(string done)
    {
        Alert.Show(new AlertPopupSettings { AlertMessageType = AlertMessageType.DebugSetProgress, MainButtonAction = GoToMenu, BackButtonAction = GoToMenu });
        return done;
    }

    private static void GoToMenu()
    {
        // A running level is quit before the menu scene is loaded; outside a level there is
        // nothing to quit.
        if (Modes.IsPlayingLevel) ProjectContext.GetInstance<GameController>()?.Quit();
        // The windows of events and of the daily challenge stay open when the scene changes.
        ProjectContext.Require<LiveOpsController>().HideAllLiveOpsUi();
        ProjectContext.Require<DailyChallengeController>().CloseDailyUI();
        SceneLoadHelper.Instance?.LoadScene(Game.Scenes.Menu);
    }

    /// <summary>
    /// Demands both a level in play and at least one image status, so a game whose images are not
    /// set up yet counts as not running. Callers can use the result without a null check.
    /// </summary>
    private static GameController GetRunningGame() =>
        Modes.IsPlayingLevel && ProjectContext.GetInstance<GameController>() is { ImageStatuses.Count: > 0 } game
            ? game
            : throw new InvalidOperationException("No level is running.");
}
