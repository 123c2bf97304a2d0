using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;
using Twinsight.Desktop;

namespace Twinsight.Bench.Start;

/// <summary>Measures the game's memory use in a new player's first minute, and at rest before and after 20 levels.</summary>
internal sealed class MemoryBench : IDisposable
{
    private const int Levels = 20;
    private const double FirstMinute = 60, MaxAtFirst = 400, MaxAtRest = 250;

    // On a busy machine it can take long to paint all pictures.
    private const double MaxBusySeconds = 900;

    // The game frees the memory of pictures after half a minute without input.
    private const double SettleSeconds = 35;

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
        catch (UnexpectedScreenException e)
        {
            Console.WriteLine("FAILED: " + e.Message);
            bench._player.PrintScreen();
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
        _player.WaitUntil(static now => now.Controls.Count > 0);
        while (watch.Elapsed.TotalSeconds < FirstMinute) DoNextStep();
        bool isGood = ReportMemory("at most in the first minute", _player.Memory.Most, MaxAtFirst);
        isGood &= MeasureAtRest();
        while (_won < Levels) DoNextStep();
        isGood &= MeasureAtRest();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {_player.Memory.Most:0} MB at most in all that time"));
        _player.Close();
        return isGood;
    }

    /// <summary>Finds the next difference, or presses the screen's main button outside a level.</summary>
    private void DoNextStep()
    {
        var screen = _player.Look();
        if (screen.Level is { } level)
        {
            Player.Pause(0.5);
            if (_player.Find(level, level.Differences.First(static difference => !difference.IsFound), picture: 0).Level == null) _won++;
        }
        else if (screen.Controls.FirstOrDefault(static control => control.IsMain) is { } main)
            _player.PressMainButton(now => now.Level != null || now.Controls.Any(control => control.IsMain && control.Path != main.Path));
        else Player.Pause(0.1);
    }

    /// <summary>Opens the library, waits until all pictures are painted, and measures the memory use at rest.</summary>
    private bool MeasureAtRest()
    {
        // A new player has to play some levels before there is a menu.
        while (!_player.Look().Controls.Any(FirstEvening.IsMenu)) DoNextStep();
        _player.Press("the menu", FirstEvening.IsMenu, FirstEvening.IsAtLibrary);
        _player.WaitUntil(static now => !now.IsBusy, MaxBusySeconds);
        Player.Pause(SettleSeconds);
        return ReportMemory($"at rest after {_won} levels", _player.Memory.Now, MaxAtRest);
    }

    private static bool ReportMemory(string when, double memory, double most)
    {
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {memory:0} MB {when}; at most {most:0} wanted"));
        return memory <= most;
    }
}
