using Twinsight.Game;

namespace Twinsight.Bench.Soak;

/// <summary>Tries whether a player gets from where he is to the menu, from there into a level, and out of it again.</summary>
internal sealed class WayHome(SoakPlayer player, Random random)
{
    private const int MostTries = 200, MostSeconds = 20;

    private static string Screen => QuorUi.TopControllerScreenId;

    /// <summary>
    /// Whether a level that was left shortly before its end has ended at once: it is won, since fewer differences can be asked for now, or
    /// its last second is over, and more time is offered.
    /// </summary>
    private static bool IsOver => Screen == "WinScreen" || Screen is "BluredBack" or "CoinsRewarded" && ProjectContext.GetInstance<GameController>() != null;

    /// <exception cref="FaultException">There is no way.</exception>
    public void Check()
    {
        GoHome();
        if (player.Game.App.IsQuitting) return;
        // An ad that closes gives the music back a few frames later.
        player.Game.Step(5);
        if (ProjectContext.Require<SettingsManager>().Music && PlaybackController.MusicMute)
            throw new FaultException("In the menu the music is silent, though the player has not switched it off.");
        // Without it there may be no level to begin.
        player.Reconnect();
        // With the network may come the news that an event is over.
        GoHome();
        player.Do(static () =>
        {
            // Where the player is to choose a difficulty, there is no level without one.
            var difficulty = DevicePrefsManager.IsAbDifficultSelector ? DifficultySelectorState.Easy : DifficultySelectorState.None;
            ProjectContext.Require<GameModeController>().PlayRequest(GameModeType.Default, GameStartSource.Library, difficulty);
            return "begins the next level";
        }, 2);
        for (int waited = 0; Ways.CountDifferences() == 0 && !IsOver; waited++)
        {
            if (waited > MostSeconds) throw new FaultException($"The next level has not begun after {MostSeconds} s; the player sees '{Screen}'.");
            // An ad may come before it, and the word that nothing can be saved.
            if (PlayerPanels.IsAnyOpen || QuorUi.WindowsManager?.GetTop() is AlertPopupController) player.Do(player.Deeds.Escape, 1);
            else player.Do(static () => "waits for the level", 1);
        }
        GoHome();
    }

    private void GoHome()
    {
        for (int tries = 0; !(Ways.IsInMenu && Ways.Find().Count > 0) && !player.Game.App.IsQuitting; tries++)
        {
            if (tries >= MostTries) throw new FaultException($"There is no way to the menu from '{Screen}'.");
            if (!player.Game.App.HasFocus) player.Game.App.SetFocus(true);
            var ways = Ways.Find();
            // The back key leads out of most places; for the others there are buttons. No fixed turns: they could lead round in a circle.
            if (random.Next(3) == 0 || ways.Count == 0) player.Do(player.Deeds.Escape, 1);
            else player.Do(() => player.Deeds.Hand.Press(random.Any(ways)), 1);
        }
    }
}
