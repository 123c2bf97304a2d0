using System.Diagnostics;
using System.Globalization;
using Twinsight.Desktop;

namespace Twinsight.Bench.Evening;

/// <summary>Plays many levels at a person's pace, with mistakes, hints, losses and pauses, and prints a line of results for each level.</summary>
internal sealed class LongEvening(string pictures, int levels) : IDisposable
{
    // Glance: the seconds to find the first difference; the last ones take three times as long. Missing: the probability of a wrong click. TiredOf: the longest
    // search in seconds, after which the player uses a hint.
    private const double Glance = 1, Missing = 0.12, TiredOf = 8;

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
        catch (EveningException e)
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
        var sight = _player.WaitUntil(static now => now.Controls.Count > 0);
        Console.WriteLine("level                          found  time  waited misses hints losses points coins");
        while (_won < levels)
        {
            if (sight.Level != null) sight = PlayLevel(sight);
            else
            {
                _player.SaveScreenshot(sight.Window.Length > 0 ? sight.Window : "start");
                Rest(0.7);
                sight = PressMainButton(sight);
            }
        }
        _player.Close();
        if (_player.Complaints.Count > 0) throw new EveningException("The program's log has warnings.");
    }

    /// <summary>Presses the screen's main button and waits until a level or another main button appears.</summary>
    private Sight PressMainButton(Sight before)
    {
        string asked = Proposal(before);
        return _player.PressMainButton(now => now.Level != null || Proposal(now) is { Length: > 0 } next && next != asked);

        static string Proposal(Sight sight) => sight.Controls.FirstOrDefault(static control => control.IsMain) is { } main ? sight.Window + main.Path : "";
    }

    private Sight PlayLevel(Sight sight)
    {
        double began = _watch.Elapsed.TotalSeconds, waited = began - _lastWin;
        (_misses, _hints, _losses) = (0, 0, 0);
        _player.SaveScreenshot("level");
        var last = sight.Level;
        while (sight.Level is { } level)
        {
            last = level;
            int misses = _misses;
            sight = FindDifference(sight, level);
            if (sight.Level == null && _misses > misses) sight = ContinueAfterLoss();
        }
        _lastWin = _watch.Elapsed.TotalSeconds;
        _won++;
        var won = _player.WaitUntil(HasMainButton, what: "a main button after the win");
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{_won,3} {last?.Id,-26} {last?.Wanted,5} {_lastWin - began,5:0} {waited,6:0.0} {_misses,6} {_hints,5} {_losses,6} {_player.FindScore(),6} {sight.Coins,5}"));
        return won;
    }

    private Sight FindDifference(Sight sight, SeenLevel level)
    {
        double share = (double)level.Found / level.Wanted, seconds = Glance * (1 + 2 * share) * Math.Exp(_random.NextDouble() * 2 - 0.7);
        Rest(Math.Min(seconds, TiredOf));
        // No wrong clicks in the tutorial, where they cost no life.
        if (_random.NextDouble() < Missing && _won > 0)
        {
            _misses++;
            return _player.ClickWrongPlace(level);
        }
        if (seconds > TiredOf && sight.Controls.Any(IsHintButton))
        {
            _hints++;
            // If the player has too few coins, a popup offers an errand for the hint.
            sight = _player.Press("the lamp", IsHintButton, static now => HasHint(now) || HasMainButton(now));
            if (!HasHint(sight)) sight = _player.PressMainButton(HasHint);
            _player.SaveScreenshot("hint");
            Rest(1);
        }
        var left = level.Differences.Where(static difference => !difference.IsFound).ToArray();
        return _player.Find(level, left[_random.Next(left.Length)], _random.Next(2));
    }

    /// <summary>Pays coins for a second chance if possible, or else restarts the level.</summary>
    private Sight ContinueAfterLoss()
    {
        _losses++;
        var offer = _player.WaitUntil(HasMainButton, what: "an offer after the last life");
        _player.SaveScreenshot("lost");
        Rest(1.5);
        if (offer.Controls.Any(IsForCoins)) return _player.PressMainButton(IsAlive);
        var sight = GiveUp(static now => IsAlive(now) || FirstEvening.IsAskedForPoints(now));
        return IsAlive(sight) ? sight : GiveUp(IsAlive);

        Sight GiveUp(Func<Sight, bool> isDone) => _player.Press("the button that declines", FirstEvening.IsDeclineButton, isDone);
    }

    private static bool IsAlive(Sight sight) => sight.Level is { Lives: > 0 };

    private static bool HasHint(Sight sight) => sight.Controls.Any(static control => control.Name == "View");

    private static bool IsHintButton(SeenControl control) => control.Name == "Hint";

    private static bool IsForCoins(SeenControl control) => control.IsMain && control.Icons.Contains("coin");

    private static bool HasMainButton(Sight sight) => sight.Controls.Any(static control => control.IsMain);

    private static void Rest(double seconds) => Player.Pause(seconds);
}
