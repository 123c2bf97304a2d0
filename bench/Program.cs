using Twinsight.Bench.Frame;

// Each measurement has a name; without one they all run. Measure a release build: dotnet run -c Release --project bench
(string Name, Func<bool> Run)[] benches =
[
    ("frame", FrameBench.Run),
];

var chosen = args.Length == 0 ? benches : [.. benches.Where(b => args.Contains(b.Name))];
if (chosen.Length == 0 || args.Any(a => !benches.Any(b => b.Name == a)))
{
    Console.Error.WriteLine($"There are these measurements: {string.Join(", ", benches.Select(b => b.Name))}.");
    return 2;
}
bool good = true;
foreach (var (name, run) in chosen)
{
    Console.WriteLine($"{name}:");
    good &= run();
}
return good ? 0 : 1;
