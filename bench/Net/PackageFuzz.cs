/*
 * Repeats one cycle until the time is up: Assets makes random contents, Pack writes them into a
 * package in memory, and Damage makes 200 broken copies, each of which goes to a new parser. A
 * copy is either refused as a whole, or each asset read from it is compared with the content that
 * was packed. The totals are only printed at the end, while exceptions are printed as they occur.
 */
using System.Diagnostics;

namespace Twinsight.Bench.Net;

/// <summary>Reads randomly damaged packages, and counts wrong assets and exceptions, which must never occur.</summary>
internal static class PackageFuzz
{
    public static void Run(int seconds)
    {
        Console.SetError(TextWriter.Null); // the reader logs an error for every damaged package
        var random = new Random();
        var watch = Stopwatch.StartNew();
        long packages = 0, refused = 0, missing = 0, whole = 0, wrong = 0, exceptions = 0;
        long memory = 0, largest = 0;
        // The time is only checked between batches of 200 copies, so a run lasts slightly longer
        // than asked.
        while (watch.Elapsed.TotalSeconds < seconds)
        {
            var assets = Assets(random);
            byte[] sound = Pack(assets, compress: random.Next(2) == 0);
            for (int i = 0; i < 200; i++)
            {
                // A single change must always be detected. Several changes may cancel each other out in the checksums, but must not crash the reader.
                int changes = random.Next(2) == 0 ? 1 : random.Next(2, 20);
                byte[] damaged = Damage(sound, changes, random);
                packages++;
                long before = GC.GetAllocatedBytesForCurrentThread();
                try
                {
                    using var parser = new QVRPackageParser();
                    if (!parser.Initialize(damaged)) refused++;
                    else
                    {
                        foreach (var (name, bytes) in assets)
                        {
                            // Null means that the parser did not deliver the asset. A whole asset
                            // is normal, because the damage may lie elsewhere or write the same
                            // byte again. A different content counts as wrong only after a single
                            // change, and is not counted otherwise.
                            if (parser.ResourceBytes(name) is not { } read) missing++;
                            else if (bytes.AsSpan().SequenceEqual(read)) whole++;
                            else if (changes == 1) wrong++;
                        }
                    }
                }
                catch (Exception e)
                {
                    // An exception ends the check of this copy, so its remaining assets are in
                    // none of the counts.
                    exceptions++;
                    Console.WriteLine(e);
                }

                memory = Math.Max(memory, GC.GetAllocatedBytesForCurrentThread() - before);
                // This is the largest sum of one damaged package and all its assets, a yardstick
                // for the memory used. The two maxima may come from different copies.
                largest = Math.Max(largest, damaged.Length + assets.Sum(asset => asset.Value.Length));
            }
        }

        Console.WriteLine(
            $"{packages} damaged packages in {seconds} s: {refused} refused; of the others' assets {whole} whole, {missing} reported as damaged or missing");
        Console.WriteLine($"never wanted: {wrong} wrong assets, {exceptions} exceptions; at most {memory >> 10} KB of memory, messages included, where package and assets have up to {largest >> 10} KB");
    }

    private static Dictionary<string, byte[]> Assets(Random random)
    {
        var assets = new Dictionary<string, byte[]>();
        for (int i = random.Next(1, 6); i > 0; i--)
        {
            var bytes = new byte[random.Next(3000)];
            // A third of the assets stay all zeros, and the others are random from a random place
            // on. This gives compression both easy and hard input. Empty assets occur too.
            if (random.Next(3) > 0) random.NextBytes(bytes.AsSpan(random.Next(bytes.Length + 1)));
            assets[$"asset {i}"] = bytes;
        }

        return assets;
    }

    private static byte[] Pack(Dictionary<string, byte[]> assets, bool compress)
    {
        var writer = new QVRPackageWriter(compress);
        writer.AddCategory("", assets.Count);
        foreach (var (name, bytes) in assets) writer.AddResource(name, () => bytes);
        var package = new MemoryStream();
        writer.Write(package);
        return package.ToArray();
    }

    private static byte[] Damage(byte[] sound, int changes, Random random)
    {
        byte[] damaged = [.. sound];
        // A cut at place 0 leaves nothing to damage, so the loop then ends before all changes are
        // made.
        for (; changes > 0 && damaged.Length > 0; changes--)
        {
            // Half of all changes go to the header and its tables, where they do the most damage.
            int place = random.Next(random.Next(2) == 0 ? Math.Min(damaged.Length, 80) : damaged.Length);
            // One change in ten cuts the package off, and later changes only hit what is left.
            if (random.Next(10) == 0) damaged = damaged[..place];
            else damaged[place] = (byte)random.Next(256);
        }

        return damaged;
    }
}
