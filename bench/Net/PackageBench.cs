/*
 * Writes a temporary package of 2000 random assets, reads each asset once in order, and prints the
 * median, the 99th percentile and the first read time. Run does this for a plain and then a
 * compressed package, and deletes the file even if a read fails. Write must close the file before
 * Measure opens it.
 */
using System.Diagnostics;

namespace Twinsight.Bench.Net;

/// <summary>Measures how long it takes to read one asset from a large package file that is in the system's cache.</summary>
internal static class PackageBench
{
    private const int Assets = 2000;
    private const int AssetSize = 100 * 1024;

    public static void Run()
    {
        foreach (bool compress in new[] { false, true })
        {
            string file = Path.GetTempFileName();
            try
            {
                Write(file, compress);
                Measure(file, compress ? "compressed" : "plain");
            }
            finally
            {
                File.Delete(file);
            }
        }
    }

    private static void Write(string file, bool compress)
    {
        var writer = new QVRPackageWriter(compress);
        for (int i = 0; i < Assets; i++)
        {
            // The delegate needs its own copy, because all delegates share the loop variable,
            // which ends at 2000.
            int seed = i;
            writer.AddResource($"picture {i}", () =>
            {
                var bytes = new byte[AssetSize];
                new Random(seed).NextBytes(bytes);
                return bytes;
            });
        }

        using var package = File.Create(file);
        writer.Write(package);
    }

    private static void Measure(string file, string kind)
    {
        var packages = new QvrResourceManager();
        var times = new List<double>();
        long allocated = 0;
        for (int i = 0; i < Assets; i++)
        {
            // The difference also counts the asset's name, the stopwatch and any growth of the
            // list, but only allocations of this thread.
            long before = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            byte[]? bytes = packages.GetResourceBytes(file, $"picture {i}");
            times.Add(watch.Elapsed.TotalMilliseconds);
            allocated = Math.Max(allocated, GC.GetAllocatedBytesForCurrentThread() - before);
            if (bytes?.Length != AssetSize) throw new InvalidDataException($"picture {i} was not read.");
        }

        // Sorting loses the order, so the first time is kept before it. Afterwards index 1000 is
        // the median and index 1980 the 99th percentile.
        double first = times[0];
        times.Sort();
        Console.WriteLine($"{new FileInfo(file).Length >> 20} MB {kind}: one asset of {AssetSize >> 10} KB in {times[Assets / 2]:0.00} ms"
            + $" (99 of 100 within {times[Assets * 99 / 100]:0.00}, the very first {first:0.0}), {allocated >> 10} KB of memory");
    }
}
