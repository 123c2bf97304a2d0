/*
 * Renders sound scores into a folder and reports on the results. Both render and check go through
 * Render, and check then uses the returned studio to find and measure the clips, before it reviews
 * the harmony of the music scores. Balance writes no files: it plays one piece in memory, as a
 * whole and part by part. Exit code 1 stands for faults found or for a score or file that can't be
 * read or written.
 */
using System.Diagnostics;
using Twinsight.Workshop.Sound;
using Twinsight.Workshop.Sound.Measure;
using Twinsight.Workshop.Sound.Score;

namespace Twinsight.Studio;

/// <summary>The sound commands: they render the scores, check the results, and help to balance the parts of a piece.</summary>
public static class SoundCommand
{
    public const string Help = """
        sound render <scores> <out>            render all scores that have changed, into the folder <out>
        sound check <scores> <out>             do the same, then measure all sounds and check the harmony of the music
        sound balance <piece.music>            measure how loud each part of a piece is by itself
        """;

    /// <summary>Runs a command and returns its exit code; null if there is no such command or its arguments are wrong.</summary>
    public static int? Run(string[] args)
    {
        try
        {
            switch (args)
            {
                case ["render", var scores, var output]:
                    Render(scores, output);
                    return 0;
                case ["check", var scores, var output]:
                    // Rendering comes first, so the measurements never describe clips older than
                    // their scores.
                    return Check(Render(scores, output), scores);
                case ["balance", var piece]:
                    Balance(piece);
                    return 0;
                default: return null;
            }
        }
        catch (Exception error) when (error is ScoreException or IOException or UnauthorizedAccessException)
        {
            // Only errors in scores and file access are reported this way. Others pass through to
            // the caller.
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    private static SoundStudio Render(string scores, string output)
    {
        var watch = Stopwatch.StartNew();
        var studio = new SoundStudio(scores, output, Environment.ProcessorCount);
        // The count can be lower than the number of clips, as only changed scores are rendered.
        int count = studio.RenderAll();
        Console.WriteLine($"{count} of {studio.Clips.Count} clips rendered in {watch.Elapsed.TotalSeconds:0.0} s");
        return studio;
    }

    private static int Check(SoundStudio studio, string scores)
    {
        // Clips and harmony faults add to the same count, of which only zero or not zero matters
        // in the end.
        int wrong = 0;
        List<(ClipScore Score, double Seconds, ClipMeasures Measures)> clips = [];
        foreach (ClipScore score in studio.Clips)
        {
            // Clips are read back from their files, so those that were not rendered in this run
            // are measured too.
            Clip clip = WavFile.Read(studio.PathOf(score));
            clips.Add((score, clip.Seconds, ClipMeasures.Of(clip, score.Loops)));
        }
        // All clips must be measured before the first is judged, because the middle loudness
        // depends on every effect. Music is left out of it. At least one effect is needed, since
        // Min throws on an empty array.
        double middle = Middle([.. clips.Where(clip => !clip.Score.IsMusic).Select(clip => clip.Measures.Loudness)]);
        Console.WriteLine($"{"clip",-26}{"seconds",8}{"peak dB",9}{"offset",9}{"step",8}{"LUFS",8}");
        foreach ((ClipScore score, double seconds, ClipMeasures measures) in clips)
        {
            string faults = string.Join(", ", measures.FindFaults(score.IsMusic, middle));
            // A clip counts once, however many faults it has, while each harmony fault below
            // counts by itself.
            wrong += faults.Length > 0 ? 1 : 0;
            Console.WriteLine($"{score.Name,-26}{seconds,8:0.00}{measures.PeakDecibels,9:0.0}{measures.Offset,9:0.0000}{measures.Step,8:0.0000}{measures.Loudness,8:0.0}  {faults}");
        }
        // Ordinal order keeps the report the same on every computer.
        foreach (string path in Directory.GetFiles(scores, "*.music").Order(StringComparer.Ordinal))
        {
            MusicScore piece = SoundStudio.ReadMusic(path);
            List<string> faults = HarmonyReview.FindFaults(piece);
            wrong += faults.Count;
            Console.WriteLine($"{piece.Title}: {(faults.Count == 0 ? "harmony in order" : $"{faults.Count} faults")}");
            faults.ForEach(fault => Console.WriteLine("  " + fault));
        }
        return wrong == 0 ? 0 : 1;
    }

    /// <summary>
    /// Halfway between the extremes, not the average: -30, -20 and -18 give -24.
    /// </summary>
    private static double Middle(double[] values) => (values.Min() + values.Max()) / 2;

    /// <summary>
    /// Plays each part alone and prints its distance from the whole piece. A part at -26 LUFS in a
    /// piece at -20 shows as -6.0 LU.
    /// </summary>
    private static void Balance(string path)
    {
        MusicScore piece = SoundStudio.ReadMusic(path);
        double whole = Loudness.Of(SoundStudio.Play(piece));
        foreach (MusicPart part in piece.Parts)
            Console.WriteLine($"{part.Name,-12}{part.Instrument.Name,-10}{Loudness.Of(SoundStudio.Play(piece, part: part.Name)) - whole,6:0.0} LU");
    }
}
