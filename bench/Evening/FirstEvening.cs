/*
 * Runs one scripted session against the real game and reports whether it went as expected. Run
 * empties the output folder, then Play calls the steps in a fixed order, because a step relies on
 * the screen, level, coins and settings that earlier ones left behind. The steps share one Player,
 * whose pressing and waiting methods return once a condition is seen and throw an
 * UnexpectedScreenException if it isn't seen in time. Check throws the same exception, so the
 * first failure of either kind ends the session, and Run turns it into a printed report and false.
 */
using System.Diagnostics;
using System.Globalization;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Plays a new player's first evening in the real window: consent, first levels, German texts, dark theme, a power cut and a premium level.</summary>
internal sealed class FirstEvening(string pictures) : IDisposable
{
    // In megabytes. A new player's first minutes need the most, because sounds and pictures are generated in the background. See also "bench memory".
    private const double MaxMemory = 480;

    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly Player _player = new(Path.Combine(pictures, "data"), pictures);

    /// <returns>Whether everything worked as expected.</returns>
    public static bool Run(string pictures)
    {
        // The saved data lies in a subfolder of this one, so deleting it all is what makes the
        // player a new one.
        if (Directory.Exists(pictures)) Directory.Delete(pictures, recursive: true);
        Directory.CreateDirectory(pictures);
        using var evening = new FirstEvening(pictures);
        try
        {
            evening.Play();
            // The saved data is only needed to investigate a failure.
            Directory.Delete(Path.Combine(pictures, "data"), recursive: true);
            return true;
        }
        catch (UnexpectedScreenException e)
        {
            evening.Print("FAILED: " + e.Message);
            // This must happen before the player is disposed, because it takes a last screenshot
            // and lists the controls if the game still runs.
            evening._player.PrintScreen();
            return false;
        }
    }

    public void Dispose() => _player.Dispose();

    private void Play()
    {
        _player.Start("--language", "en");
        SaveScreenshot("consent");
        // Read before anything is earned or spent: CheckCoins starts from this number and replays
        // the event log on top of it.
        int coins = _player.Press("Accept", IsPlaying).Coins;
        SaveScreenshot("the first picture");
        Win();

        OpenNextLevel();
        LoseAndContinue();
        LoseAndRestart();
        Win();

        SwitchToGermanAndDark();
        OpenNextLevel();
        RestartAfterPowerCut();
        Win();
        for (int i = 0; i < 2; i++)
        {
            OpenNextLevel();
            Win();
        }
        PlayPremiumLevel();

        // CheckCoins also compares with the coins on the screen, so the game must still run. The
        // peak memory, in contrast, is updated only when a run ends, so it is read after Close and
        // covers the killed run too.
        _player.CheckCoins(coins);
        _player.Close();
        if (_player.Complaints.Count > 0) throw new UnexpectedScreenException("The program's log has warnings.");
        Print($"the end; {_player.PeakMemory:0} MB at most");
        Check(_player.PeakMemory <= MaxMemory, $"at most {MaxMemory} MB are taken, not {_player.PeakMemory:0}");
    }

    private void LoseAndContinue()
    {
        var screen = Find(3);
        Lose(screen);
        SaveScreenshot("a second chance");
        // Lose ends without a life left, so a level with one life can only be the continued one.
        screen = _player.PressMainButton(static now => now.Level is { Lives: 1 });
        Check(screen.Level?.Found == 3, "after a second chance, what was found before is still found");
    }

    private void LoseAndRestart()
    {
        Lose(_player.Look());
        SaveScreenshot("no more coins");
        // Declining takes two steps: the first refusal opens the warning about the points, and the
        // second one gives them up and restarts the level.
        _player.Press("the button that declines", IsDeclineButton, IsAskedForPoints);
        SaveScreenshot("points at stake");
        _player.Press("the button that declines", IsDeclineButton, static now => now.Level is { Found: 0, Lives: 3 });
        SaveScreenshot("from the beginning");
    }

    private void SwitchToGermanAndDark()
    {
        OpenSettings();
        _player.Press("globe", static now => now.Window == "Language");
        _player.Press("de", static now => now.Language == "de");
        SaveScreenshot("languages");
        _player.Type("Escape", static now => now.Window == "Settings");
        _player.Press("moon", static now => now.IsDark);
        SaveScreenshot("settings");
        _player.Type("Escape", IsAtLibrary);
    }

    private void RestartAfterPowerCut()
    {
        var before = _player.ClickWrongPlace(Find(2).Level!).Level; // the level has more than two differences, so it goes on
        // Taking the screenshot leaves the game time to save.
        SaveScreenshot("before a power cut");
        _player.Kill();
        // Unlike the first start, this one passes no language, so German must come from the saved
        // data.
        _player.Start();
        _player.WaitUntil(IsAtLibrary);
        SaveScreenshot("after a power cut");
        var after = _player.PressMainButton(IsPlaying).Level;
        SaveScreenshot("the level as it was");
        // Two differences were found and one of three lives was lost, hence 2 and 2. Only the
        // level's id is taken from the screen before the cut.
        Check((after?.Id, after?.Found, after?.Lives) == (before?.Id, 2, 2),
            $"after a power cut the level is as it was, not {after?.Id} with {after?.Found} found and {after?.Lives} lives");
        Check(_player.Look() is { Language: "de", IsDark: true }, "the choice of language and theme holds after a power cut");
    }

    private void PlayPremiumLevel()
    {
        ReturnToLibrary();
        // The player has no coins left, so the popup offers an errand instead.
        _player.Press("coin", static now => now.Window == "premium_level_popup" && now.Controls.Any(static control => control.Icons.Contains("paw")));
        SaveScreenshot("a premium level");
        _player.PressMainButton(IsPlaying);
        Win();
        ReturnToLibrary();
    }

    /// <summary>
    /// Clicks wrong places until no life is left, so three times with three lives and once after a
    /// second chance.
    /// </summary>
    private void Lose(ScreenState screen)
    {
        while (screen.Level is { Lives: > 0 } level) screen = _player.ClickWrongPlace(level);
        _player.WaitUntil(static now => now.Controls.Any(IsDeclineButton), what: "an offer after the last life");
    }

    private static bool IsPlaying(ScreenState screen) => screen is { Window: "GameScreen", Level: not null };

    /// <summary>
    /// Waits for the main cell as well as the window, so that a following press of the main button
    /// has its target. Like the other conditions, it doesn't use displayed words and so works in
    /// both languages.
    /// </summary>
    internal static bool IsAtLibrary(ScreenState screen) =>
        screen.Window == "MainScreenLibrary" && screen.Controls.Any(static control => control is { IsMain: true, Name: "Cell" });

    private static bool IsWon(ScreenState screen) => screen.Window == "WinScreen" && screen.Controls.Any(static control => control.IsMain);

    internal static bool IsMenu(SeenControl control) => control.Name == "Menu";

    /// <summary>Whether the popup is open that warns about losing the level's points.</summary>
    internal static bool IsAskedForPoints(ScreenState screen) => screen.Window == "lose_tokens_popup" && screen.Controls.Any(IsDeclineButton);

    /// <summary>Whether the control is the text button below a popup's main button, which declines the offer.</summary>
    internal static bool IsDeclineButton(SeenControl control) => !control.IsMain && !control.Icons.Contains("coin") && control.Path.Contains("/Buttons/");

    private void OpenSettings()
    {
        ReturnToLibrary();
        _player.Press("gear", static now => now.Window == "Settings");
    }

    private void OpenNextLevel()
    {
        _player.PressMainButton(IsPlaying);
    }

    private ScreenState Find(int count)
    {
        // Clicks alternate between the two pictures. The loop also ends when the screen no longer
        // shows a level, so fewer than count differences may be found.
        var screen = _player.WaitUntil(IsPlaying);
        for (int i = 0; i < count && screen.Level is { } level; i++)
            screen = _player.Find(level, level.Differences.First(difference => !difference.IsFound), picture: i % 2);
        return screen;
    }

    private void Win()
    {
        // The count is never reached: the search goes on until the level is gone, whether or not
        // some differences were found before.
        Find(int.MaxValue);
        _player.WaitUntil(IsWon, what: "the window after the win");
        SaveScreenshot("won");
    }

    private void ReturnToLibrary()
    {
        // If the library is already open, neither branch clicks, because Press tests its condition
        // before it looks for the control.
        if (_player.Look().Controls.Any(IsMenu)) _player.Press("the menu", IsMenu, IsAtLibrary);
        else _player.PressMainButton(IsAtLibrary);
        SaveScreenshot("library");
    }

    private static void Check(bool isSo, string what)
    {
        if (!isSo) throw new UnexpectedScreenException("Failed check: " + what);
    }

    private void SaveScreenshot(string name)
    {
        // The player puts a running number before the name, as in "01 consent.jpg", so repeated
        // names such as "won" don't overwrite each other.
        _player.SaveScreenshot(name);
        Print(name);
    }

    private void Print(string what) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{_watch.Elapsed.TotalSeconds,6:0.0} s  {what}"));
}
