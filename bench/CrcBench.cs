using System.Diagnostics;

namespace Twinsight.Bench;

/// <summary>Compares how long a large file's checksum takes with how long it takes only to read the file. Downloads are verified with this checksum.</summary>
internal static class CrcBench
{
    private const int Megabytes = 100;
    private const int Rounds = 100;

    public static void Run()
    {
        var path = Path.GetTempFileName();
        try
        {
            var data = new byte[Megabytes * 1024 * 1024];
            new Random(1).NextBytes(data);
            File.WriteAllBytes(path, data);
            // Use the best of many rounds, because other programs slow down single rounds.
            double read = double.MaxValue, crc = double.MaxValue;
            for (int round = 0; round < Rounds; round++)
            {
                read = Math.Min(read, Milliseconds(() => Read(path)));
                crc = Math.Min(crc, Milliseconds(() => CrcCalculator.GetCrc(path)));
            }
            Console.WriteLine($"crc: {Megabytes} MB read in {read:0.0} ms, checked in {crc:0.0} ms, ratio {crc / read:0.00} (at most 1.5)");
        }
        finally
        {
            File.Delete(path);
        }
    }

    private static void Read(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0);
        var chunk = new byte[512 * 1024];
        while (file.Read(chunk) > 0) { }
    }

    private static double Milliseconds(Action action)
    {
        var watch = Stopwatch.StartNew();
        action();
        return watch.Elapsed.TotalMilliseconds;
    }
}
