using System.Diagnostics;
using System.Globalization;
using Twinsight.Bench.Evening;

namespace Twinsight.Bench.Start;

/// <summary>Measures how long a returning player waits for the first picture and for the menu.</summary>
/// <remarks>Opens the game in a real window. Splash is the time that the splash screen's animation and the scene change take anyway.</remarks>
internal static class StartBench
{
    private const int Rounds = 5, Frames = 600;
    // MaxTimes is 3: a bare window needs only .NET and the window itself, while building the game and painting the landscape each take as long again.
    private const double MaxFirst = 1, MaxTimes = 3, Splash = 1.3, MaxMenu = Splash + 2;

    public static bool Run()
    {
        string data = Directory.CreateTempSubdirectory("twinsight-").FullName;
        try
        {
            CreateReturningPlayer(data);
            var times = new Dictionary<string, List<double>>();
            // The first round doesn't count, because it generates the files that the others reuse.
            for (int round = 0; round <= Rounds; round++)
                foreach (var (what, seconds) in Measure(RunningGame.Program, "--data", data, "--frames", $"{Frames}")
                    .Concat(Measure(Environment.ProcessPath!, BareStart.Command)))
                    if (round > 0) (times.TryGetValue(what, out var all) ? all : times[what] = []).Add(seconds);
            foreach (var (what, all) in times) Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"  {Middle(all):0.00} s  {what}"));
            double first = Middle(times["first picture"]), bare = Middle(times[BareStart.What]), menu = Middle(times["MainScreenLibrary"]);
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"  at most {MaxFirst} s wanted to the first picture, and {MaxTimes} times a bare window's (here {first / bare:0.0}); {MaxMenu} s to the menu"));
            return first <= MaxFirst && first <= MaxTimes * bare && menu <= MaxMenu;
        }
        finally
        {
            Directory.Delete(data, recursive: true);
        }
    }

    /// <summary>Turns an empty data folder into that of a returning player.</summary>
    public static void CreateReturningPlayer(string data) =>
        File.WriteAllText(Path.Combine(data, "preferences.json"), """{"i:device.consent":1,"i:IsTutorComplete":1,"i:SessionCount":1}""");

    private static double Middle(List<double> times) => times.Order().ElementAt(times.Count / 2);

    private static IEnumerable<(string What, double Seconds)> Measure(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true })
            ?? throw new InvalidOperationException($"'{program}' can't be started.");
        // A line looks like this: "0.62 s first picture"
        while (process.StandardOutput.ReadLine() is { } line)
            if (line.Split(' ', 3) is [var seconds, "s", var what]) yield return (what, double.Parse(seconds, CultureInfo.InvariantCulture));
    }
}
