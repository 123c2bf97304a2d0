using System.Diagnostics;
using System.Globalization;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Plays many levels at a person's pace, with mistakes, hints, losses and pauses, and prints a line of results for each level.</summary>
internal sealed class LongEvening(string pictures, int levels) : IDisposable
{
    // FirstFindSeconds: the time to find the first difference; the last ones take three times as long. MissProbability: the probability of a wrong click.
    // MaxSearchSeconds: the longest search in seconds, after which the player uses a hint.
    private const double FirstFindSeconds = 1, MissProbability = 0.12, MaxSearchSeconds = 8;

    private readonly Random _random = new(4);
    private readonly Stopwatch _watch = Stopwatch.StartNew();
    private readonly Player _player = new(Path.Combine(pictures, "data"), pictures) { IsCalm = true };
    private int _won, _misses, _hints, _losses;
    private double _lastWin;

    /// <returns>Whether the player could always continue and the log has no warnings.</returns>
    public static bool Run(string pictures, int levels)
    {
        Directory.CreateDirectory(pictures);
        using var evening = new LongEvening(pictures, levels);
        try
        {
            evening.Play();
            return true;
        }
        catch (UnexpectedScreenException e)
        {
            Console.WriteLine($"FAILED: {e.Message}");
            evening._player.PrintScreen();
            return false;
        }
    }

    public void Dispose() => _player.Dispose();

    private void Play()
    {
        _player.Start();
        var screen = _player.WaitUntil(static now => now.Controls.Count > 0);
        Console.WriteLine("level                          found  time  waited misses hints losses points coins");
        while (_won < levels)
        {
            if (screen.Level != null) screen = PlayLevel(screen);
            else
            {
                _player.SaveScreenshot(screen.Window.Length > 0 ? screen.Window : "start");
                Rest(0.7);
                screen = PressMainButton(screen);
            }
        }
        _player.Close();
        if (_player.Complaints.Count > 0) throw new UnexpectedScreenException("The program's log has warnings.");
    }

    /// <summary>Presses the screen's main button and waits until a level or another main button appears.</summary>
    private ScreenState PressMainButton(ScreenState before)
    {
        string asked = Proposal(before);
        return _player.PressMainButton(now => now.Level != null || Proposal(now) is { Length: > 0 } next && next != asked);

        static string Proposal(ScreenState screen) =>
            screen.Controls.FirstOrDefault(static control => control.IsMain) is { } main ? screen.Window + main.Path : "";
    }

    private ScreenState PlayLevel(ScreenState screen)
    {
        double began = _watch.Elapsed.TotalSeconds, waited = began - _lastWin;
        (_misses, _hints, _losses) = (0, 0, 0);
        _player.SaveScreenshot("level");
        var last = screen.Level;
        while (screen.Level is { } level)
        {
            last = level;
            int misses = _misses;
            screen = FindDifference(screen, level);
            if (screen.Level == null && _misses > misses) screen = ContinueAfterLoss();
        }
        _lastWin = _watch.Elapsed.TotalSeconds;
        _won++;
        var won = _player.WaitUntil(HasMainButton, what: "a main button after the win");
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{_won,3} {last?.Id,-26} {last?.Wanted,5} {_lastWin - began,5:0} {waited,6:0.0} {_misses,6} {_hints,5} {_losses,6} {_player.FindScore(),6} {screen.Coins,5}"));
        return won;
    }

    private ScreenState FindDifference(ScreenState screen, SeenLevel level)
    {
        double share = (double)level.Found / level.Wanted, seconds = FirstFindSeconds * (1 + 2 * share) * Math.Exp(_random.NextDouble() * 2 - 0.7);
        Rest(Math.Min(seconds, MaxSearchSeconds));
        // No wrong clicks in the tutorial, where they cost no life.
        if (_random.NextDouble() < MissProbability && _won > 0)
        {
            _misses++;
            return _player.ClickWrongPlace(level);
        }
        if (seconds > MaxSearchSeconds && screen.Controls.Any(IsHintButton))
        {
            _hints++;
            // If the player has too few coins, a popup offers an errand for the hint.
            screen = _player.Press("the lamp", IsHintButton, static now => HasHint(now) || HasMainButton(now));
            if (!HasHint(screen)) screen = _player.PressMainButton(HasHint);
            _player.SaveScreenshot("hint");
            Rest(1);
        }
        var left = level.Differences.Where(static difference => !difference.IsFound).ToArray();
        return _player.Find(level, left[_random.Next(left.Length)], _random.Next(2));
    }

    /// <summary>Pays coins for a second chance if possible, or else restarts the level.</summary>
    private ScreenState ContinueAfterLoss()
    {
        _losses++;
        var offer = _player.WaitUntil(HasMainButton, what: "an offer after the last life");
        _player.SaveScreenshot("lost");
        Rest(1.5);
        if (offer.Controls.Any(IsForCoins)) return _player.PressMainButton(IsAlive);
        var screen = GiveUp(static now => IsAlive(now) || FirstEvening.IsAskedForPoints(now));
        return IsAlive(screen) ? screen : GiveUp(IsAlive);

        ScreenState GiveUp(Func<ScreenState, bool> isDone) => _player.Press("the button that declines", FirstEvening.IsDeclineButton, isDone);
    }

    private static bool IsAlive(ScreenState screen) => screen.Level is { Lives: > 0 };

    private static bool HasHint(ScreenState screen) => screen.Controls.Any(static control => control.Name == "View");

    private static bool IsHintButton(SeenControl control) => control.Name == "Hint";

    private static bool IsForCoins(SeenControl control) => control.IsMain && control.Icons.Contains("coin");

    private static bool HasMainButton(ScreenState screen) => screen.Controls.Any(static control => control.IsMain);

    private static void Rest(double seconds) => Player.Pause(seconds);
}
