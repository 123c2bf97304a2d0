using System.Globalization;
using Twinsight.Desktop;
using Twinsight.Engine;
using Twinsight.Game;
using Timer = System.Threading.Timer;

namespace Twinsight.Bench.Evening;

/// <summary>Plays the game, kills it again and again as a power cut does, and checks each time whether any progress is lost.</summary>
/// <remarks>Every sixth power cut comes within a second after a win; the others come at a random moment after the start.</remarks>
internal sealed class PowerCuts(string folder) : IDisposable
{
    private const int WinInterval = 6, MaxSeconds = 12;

    private readonly string _data = Path.Combine(folder, "data");
    private readonly Random _random = new(Environment.ProcessId);
    private readonly Player _player = new(Path.Combine(folder, "data"), folder);
    private SavedProgress _lastProgress = new(0, 0, 1, 0);
    private SeenLevel? _level;
    private int _wins, _lost;

    /// <returns>Whether nothing was lost.</returns>
    public static bool Run(string folder, int count)
    {
        Directory.CreateDirectory(folder);
        using var cuts = new PowerCuts(folder);
        try
        {
            for (int i = 1; i <= count; i++) cuts.Play(i);
        }
        catch (UnexpectedScreenException e)
        {
            Console.WriteLine("FAILED: " + e.Message);
            cuts._player.PrintScreen();
            return false;
        }
        Console.WriteLine($"{count} power cuts, {count / WinInterval} of them right after a win: {cuts._lost} lost something; {cuts._lastProgress.Wins} levels won");
        return cuts._lost == 0;
    }

    public void Dispose() => _player.Dispose();

    private void Play(int number)
    {
        bool isAfterWin = number % WinInterval == 0;
        double seconds = _random.NextDouble() * (isAfterWin ? 1 : MaxSeconds);
        _player.Start("--language", "en");
        using var cut = isAfterWin ? null : new Timer(_ => _player.CutPower(), null, TimeSpan.FromSeconds(seconds), Timeout.InfiniteTimeSpan);
        int wins = _wins;
        try
        {
            while (!isAfterWin || _wins == wins) DoNextStep();
            Player.Pause(seconds);
            _player.CutPower();
        }
        catch (UnexpectedScreenException) when (_player.IsPowerCut)
        {
            // The power cut has interrupted the player's action.
        }
        string where = _player.LastScreen is { } seen ? $"{seen.Window} {seen.Level?.Found}/{seen.Level?.Wanted}" : "before anything was seen";
        _player.Kill();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{number,3} {seconds,5:0.00} s {(isAfterWin ? "after a win" : "after the start")}: {where}"));
        CompareRecords();
    }

    /// <summary>Finds a difference, or presses the screen's main button outside a level.</summary>
    private void DoNextStep()
    {
        var screen = _player.Look();
        if (screen.Level is not { } level)
        {
            string asked = DescribeMainButton(screen);
            if (asked.Length > 0) _player.PressMainButton(now => now.Level != null || DescribeMainButton(now) is { Length: > 0 } next && next != asked);
            // A level ignores clicks until its pictures are in their places.
            Player.Pause(asked.Length > 0 ? 0.5 : 0.05);
            return;
        }
        CompareLevels(level);
        screen = _player.Find(level, level.Differences.First(static difference => !difference.IsFound), picture: 0);
        _level = screen.Level;
        if (screen.Level == null) _wins++;
    }

    private static string DescribeMainButton(ScreenState screen) =>
        screen.Controls.FirstOrDefault(static control => control.IsMain) is { } main ? screen.Window + main.Path : "";

    /// <summary>Checks that a level has not lost any found differences since the last look at it.</summary>
    private void CompareLevels(SeenLevel level)
    {
        if (_level?.Id == level.Id && level.Found < _level.Found) ReportLoss($"{_level.Found} differences were found in {level.Id}, and now {level.Found} are");
        _level = level;
    }

    /// <summary>Reads the saved progress from the disk, and checks the wins, the progress bar for coins, the tournament chips and the coins.</summary>
    private void CompareRecords()
    {
        using var reader = new Headless(dataFolder: _data);
        var saved = reader.App.Preferences;
        int bar = saved.GetInt(RemoteValues.CoinsRewardLevels.Key, RemoteValues.CoinsRewardLevels.Default);
        var now = new SavedProgress(
            saved.GetInt("MainProgress"),
            saved.GetInt("winscreen_progress_levels"),
            int.Parse(saved.GetText("SlotsChipsCount", "1"), CultureInfo.InvariantCulture),
            saved.GetInt(MerchantInventory.Uid(ProductsHelper.Coins)));
        int won = now.Wins - _lastProgress.Wins;
        if (now.Wins < _wins) ReportLoss($"{_wins} levels were won, and {now.Wins} are on the disk");
        // The tutorial gives no chip.
        int chips = _lastProgress.Chips + (_lastProgress.Wins == 0 ? Math.Max(0, won - 1) : won);
        if (now.Chips != chips) ReportLoss($"there should be {chips} chips, and {now.Chips} are on the disk");
        int steps = won == 0 ? _lastProgress.Steps : (_lastProgress.Steps + won - 1) % bar + 1;
        if (now.Steps != steps) ReportLoss($"the bar should stand at {steps}, not at {now.Steps}");
        // This player never spends coins, so the number must not fall.
        if (now.Coins < _lastProgress.Coins) ReportLoss($"there were {_lastProgress.Coins} coins, and {now.Coins} are on the disk");
        if (won > 0) _level = null;
        (_lastProgress, _wins) = (now, now.Wins);
    }

    private void ReportLoss(string what)
    {
        _lost++;
        Console.WriteLine("    LOST: " + what);
    }

    private sealed record SavedProgress(int Wins, int Steps, int Chips, int Coins);
}
