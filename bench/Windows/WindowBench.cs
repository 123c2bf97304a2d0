using System.Diagnostics;

namespace Twinsight.Bench.Windows;

/// <summary>Measures how long opening a window with 200 nodes blocks the main thread, the first time and again.</summary>
internal static class WindowBench
{
    private const int Rounds = 200;
    private const double MaxFirst = 16, MaxAgain = 2;

    public static bool Run()
    {
        double newest = 0, first = 0, again = 0;
        for (int round = 0; round < Rounds; round++)
        {
            using var game = new Headless();
            LoadThemeAndTexts();
            var manager = WindowsManager.Create("Windows");
            manager.Initialize(new UiSceneSettings().Add(ListWindow.Build).Add(QuorPopupLayout.Build), null);
            // Open another window first, because in the game there is always an earlier one.
            manager.Open<QuorPopupController>();
            game.StepSeconds(1);
            game.TakePicture().Dispose();
            manager.CloseAll();
            game.Step();

            var opened = Open(game, manager);
            if (round == 0) newest = opened;
            first += opened / Rounds;
            if (round == 0) Console.WriteLine($"  nodes       {Count(manager.GetTop()?.GetView())}");
            manager.Back();
            game.StepSeconds(1);
            again += Open(game, manager) / Rounds;
        }
        Console.WriteLine($"  first time  {first:0.00} ms, at most {MaxFirst} wanted; {newest:0.00} ms the very first time, when the code has to be compiled");
        Console.WriteLine($"  again       {again:0.00} ms, at most {MaxAgain} wanted");
        return first <= MaxFirst && again <= MaxAgain;
    }

    private static void LoadThemeAndTexts()
    {
        new ThemeManager().Init(new DevicePrefsDataProvider(new RuntimeJsonProvider()), ThemeFiles.Load());
        LocalizationController.Load();
    }

    /// <summary>Opens the window and runs the frame that lays it out. Returns the duration in milliseconds.</summary>
    private static double Open(Headless game, WindowsManager manager)
    {
        long start = Stopwatch.GetTimestamp();
        manager.Open<ListWindow>();
        game.Step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    private static int Count(Node? node) => node == null ? 0 : 1 + node.Children.Sum(Count);
}
