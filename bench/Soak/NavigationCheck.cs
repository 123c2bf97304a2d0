using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Checks that the player can get from any screen to the menu, from there into a level, and out of it again.</summary>
internal sealed class NavigationCheck(SoakPlayer player, Random random)
{
    private const int MaxTries = 200, MaxSeconds = 20;

    private static string Screen => QuorUi.TopControllerScreenId;

    /// <summary>
    /// Whether a level that was continued has ended at once: it is won because it needs fewer differences now, or its time is up and the game offers more.
    /// </summary>
    private static bool IsOver => Screen == "WinScreen" || Screen is "BluredBack" or "CoinsRewarded" && ProjectContext.GetInstance<GameController>() != null;

    /// <exception cref="FaultException">The player can't get there.</exception>
    public void Check()
    {
        ReturnToMenu();
        if (player.Game.App.IsQuitting) return;
        // After an ad is closed, the music returns a few frames later.
        player.Game.Step(5);
        if (ProjectContext.Require<SettingsManager>().Music && PlaybackController.MusicMute)
            throw new FaultException("In the menu the music is silent, though the player has not switched it off.");
        // Without a network there may be no level to play.
        player.Reconnect();
        // With the network back, a popup may report that an event is over.
        ReturnToMenu();
        player.Perform(static () =>
        {
            // If the player has to choose a difficulty, no level starts without one.
            var difficulty = DevicePrefsManager.IsAbDifficultSelector ? DifficultySelectorState.Easy : DifficultySelectorState.None;
            ProjectContext.Require<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, difficulty);
            return "begins the next level";
        }, 2);
        for (int waited = 0; ClickTargets.CountDifferences() == 0 && !IsOver; waited++)
        {
            if (waited > MaxSeconds) throw new FaultException($"The next level has not begun after {MaxSeconds} s; the player sees '{Screen}'.");
            // An ad may appear first, or the warning that progress can't be saved.
            if (PlayerPanels.IsAnyOpen || QuorUi.WindowsManager?.GetTop() is AlertPopupController) player.Perform(player.Actions.Escape, 1);
            else player.Perform(static () => "waits for the level", 1);
        }
        ReturnToMenu();
    }

    private void ReturnToMenu()
    {
        for (int tries = 0; !(ClickTargets.IsInMenu && ClickTargets.Find().Count > 0) && !player.Game.App.IsQuitting; tries++)
        {
            if (tries >= MaxTries) throw new FaultException($"There is no way to the menu from '{Screen}'.");
            if (!player.Game.App.HasFocus) player.Game.App.SetFocus(true);
            var targets = ClickTargets.Find();
            // Escape leads back from most screens, and buttons from the others. Choose at random, because a fixed order could lead round in a circle.
            if (random.Next(3) == 0 || targets.Count == 0) player.Perform(player.Actions.Escape, 1);
            else player.Perform(() => player.Actions.Input.Press(random.Any(targets)), 1);
        }
    }
}
