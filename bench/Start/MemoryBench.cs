using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;
using Twinsight.Desktop;

namespace Twinsight.Bench.Start;

/// <summary>Measures the memory that the program takes: in a new player's first minute, while nobody does anything, and after an evening of play.</summary>
internal sealed class MemoryBench : IDisposable
{
    private const int Levels = 20;
    private const double FirstMinute = 60, MostAtFirst = 400, MostAtRest = 250;

    // On a busy machine many pictures take their time.
    private const double Patience = 900;

    // What pictures took is given back when nobody has touched anything for half a minute.
    private const double Settle = 35;

    private readonly string _folder = Directory.CreateTempSubdirectory("twinsight-").FullName;
    private readonly Player _player;
    private int _won;

    private MemoryBench() => _player = new Player(Path.Combine(_folder, "data"), _folder);

    public static bool Run()
    {
        using var bench = new MemoryBench();
        try
        {
            return bench.Play();
        }
        catch (EveningException e)
        {
            Console.WriteLine("FAILED: " + e.Message);
            bench._player.TellWhatIsSeen();
            return false;
        }
    }

    public void Dispose()
    {
        _player.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private bool Play()
    {
        var watch = Stopwatch.StartNew();
        _player.Start("--language", "en");
        _player.Until(static now => now.Controls.Count > 0);
        while (watch.Elapsed.TotalSeconds < FirstMinute) GoOn();
        bool isGood = Tell("at most in the first minute", _player.Memory.Most, MostAtFirst);
        isGood &= Rest();
        while (_won < Levels) GoOn();
        isGood &= Rest();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {_player.Memory.Most:0} MB at most in all that time"));
        _player.Close();
        return isGood;
    }

    /// <summary>Finds the next difference, or does what the screen proposes.</summary>
    private void GoOn()
    {
        var sight = _player.Look();
        if (sight.Level is { } level)
        {
            Player.Pause(0.5);
            if (_player.Find(level, level.Differences.First(static difference => !difference.IsFound), picture: 0).Level == null) _won++;
        }
        else if (sight.Controls.FirstOrDefault(static control => control.IsMain) is { } main)
            _player.GoOn(now => now.Level != null || now.Controls.Any(control => control.IsMain && control.Path != main.Path));
        else Player.Pause(0.1);
    }

    /// <summary>Looks at the library until all is painted.</summary>
    private bool Rest()
    {
        // Whoever has just begun is led on before there is a menu.
        while (!_player.Look().Controls.Any(FirstEvening.IsMenu)) GoOn();
        _player.Press("the menu", FirstEvening.IsMenu, FirstEvening.IsAtLibrary);
        _player.Until(static now => !now.IsBusy, Patience);
        Player.Pause(Settle);
        return Tell($"at rest after {_won} levels", _player.Memory.Now, MostAtRest);
    }

    private static bool Tell(string when, double memory, double most)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {memory:0} MB {when}; at most {most:0} wanted"));
        return memory <= most;
    }
}
