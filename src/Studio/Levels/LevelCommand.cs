/*
 * Dispatches the first command-line argument to a job on levels, such as painting, checking,
 * cropping, packing, timing or counting over many seeds. Run passes on the remaining arguments,
 * and ArtFolder turns level names into sources. Write saves and disposes a picture and returns
 * exit code 0, which lets a command be a single expression. Bad data, file errors and malformed
 * numbers end in Run as a message and exit code 1, but Check handles bad data per level so that
 * the others still get checked.
 */
using System.Diagnostics;
using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>The commands for those who draw levels.</summary>
public static class ArtCommand
{
    public const string Help = """
        level <level>...                       paint, check, and write both pictures, plain and ringed
        check [level]...                       tell what breaks the guide's rules, of all levels when none is named
        crop <level> x y w h [zoom] [A|B]      one part of a picture, for a close look
        eyes <level>                           both pictures as colour-blind players see them
        drawings <svg>...                      single drawings, large and at 60 px
        pack <level> <file.zip>                the archive that the game loads
        sheet <file.png> [level]...            levels on one wall, all that are drawn when none is named
        previews <file.png> [level]...         the small squares that stand for levels in menus, in colour and in grey
        time <level>                           how long a whole level takes, the first time and warm
        """;

    /// <summary>The exit code; null when there is no such command, or not with these arguments.</summary>
    public static int? Run(string[] args)
    {
        try
        {
            string[] rest = args.Length > 0 ? args[1..] : [];
            // A command whose when condition fails ends in default, so too few arguments give null
            // just like an unknown name. With no arguments, FirstOrDefault gives null and ends
            // there too.
            switch (args.FirstOrDefault())
            {
                case "level" when rest.Length > 0: return Check(rest, true);
                case "check": return Check(rest, false);
                case "crop" when rest.Length >= 5: return Crop(rest);
                case "eyes" when rest.Length == 1: return Write(Pictures.Eyes(Level.Paint(Scene.Read(ArtFolder.Levels(rest)[0]))), OutputFile("eyes"));
                case "drawings" when rest.Length > 0: return Write(Pictures.Drawings(rest), OutputFile("drawings"));
                case "loud":
                    foreach (var source in ArtFolder.Levels(rest))
                    {
                        var scene = Scene.Read(source);
                        var painter = new Painter(scene);
                        for (int i = 0; i < 12; i++)
                        {
                            var area = painter.DifferenceArea(i);
                            // The same area is painted with only difference i and then with none,
                            // so that the loudness measures this difference alone.
                            using var a = painter.Paint(area, d => d == i);
                            using var b = painter.Paint(area, _ => false);
                            Console.WriteLine($"{Twinsight.Workshop.Levels.Maker.Loudness.Of(a, b):f0} {scene.Differences[i].Kind} {source.Name} {scene.Differences[i].Name}");
                        }
                    }
                    return 0;
                // Reads 50 seeds at each of three difficulties and counts how often the same thing
                // and the same change turn up; each level gets one line.
                case "stats":
                    foreach (var source in ArtFolder.Levels(rest))
                    {
                        string line = source.Name.PadRight(18);
                        foreach (float difficulty in new[] { 0, 0.5f, 1 })
                        {
                            var changes = new Dictionary<string, int>();
                            var things = new Dictionary<string, int>();
                            int failed = 0;
                            for (int seed = 1; seed <= 50; seed++)
                                try
                                {
                                    // A seed for which this throws InvalidDataException counts as
                                    // failed and leaves both tallies untouched, as nothing of it
                                    // has been counted yet.
                                    var scene = Scene.Read(source with { Seed = seed, Difficulty = difficulty });
                                    foreach (var (d, i) in scene.Differences.Select((d, i) => (d, i)))
                                    {
                                        var puts = scene.Puts.Where(p => p.Difference == i).ToList();
                                        // A put that is not New identifies the thing; when all of
                                        // them are New, the first one has to do. Each difference
                                        // needs at least one put here.
                                        var first = puts.FirstOrDefault(p => !p.New) ?? puts[0];
                                        // A thing is a drawing at a position; a change adds the
                                        // kind and the look of all its puts. One thing may thus
                                        // have several changes, and its count is never below that
                                        // of any of them.
                                        string thing = $"{first.Drawing}@{first.Matrix.TransX},{first.Matrix.TransY}", change = thing + d.Kind + string.Join("|", puts.Select(p => $"{p.Drawing}{p.Colours}{p.Matrix.ScaleX}{p.Matrix.TransX}"));
                                        things[thing] = things.GetValueOrDefault(thing) + 1;
                                        changes[change] = changes.GetValueOrDefault(change) + 1;
                                    }
                                }
                                catch (InvalidDataException) { failed++; }
                            // Max would throw on an empty tally, hence the separate text when no
                            // seed worked. The number after "over 12" tells how many changes came
                            // up at least 13 times in the 50 seeds.
                            line += changes.Count == 0 ? " | all failed" : $" | failed {failed,2} most {changes.Values.Max(),2} over 12: {changes.Values.Count(v => v > 12),2}, things most {things.Values.Max(),2} ({things.MaxBy(t => t.Value).Key.Split('@')[0]})";
                        }
                        Console.WriteLine(line);
                    }
                    return 0;
                case "over":
                    foreach (var source in ArtFolder.Levels(rest))
                    {
                        var seen = new Dictionary<string, int>();
                        for (int seed = 1; seed <= 50; seed++)
                            try
                            {
                                var scene = Scene.Read(source with { Seed = seed, Difficulty = 0.5f });
                                for (int d = 0; d < 12; d++)
                                {
                                    var puts = scene.Puts.Where(p => p.Difference == d).ToList();
                                    // Rounding keeps tiny shifts from making a new key: positions
                                    // of 100.1 and 100.4 both become 100, and scales are compared
                                    // to two decimals.
                                    string key = $"{scene.Differences[d].Kind} {puts[0].Drawing}@{(int)puts[0].Matrix.TransX},{(int)puts[0].Matrix.TransY} {string.Join('|', puts.Select(p => $"{p.Drawing}{p.Colours}{p.Matrix.ScaleX:f2}{p.Matrix.TransX:f0}"))}";
                                    seen[key] = seen.GetValueOrDefault(key) + 1;
                                }
                            }
                            catch (InvalidDataException) { }
                        foreach (var (key, n) in seen.Where(s => s.Value > 12)) Console.WriteLine($"{source.Name} {n} {key[..Math.Min(60, key.Length)]}");
                    }
                    return 0;
                case "make": return Make(rest);
                case "pack" when rest.Length == 2: return Pack(rest[0], rest[1]);
                case "previews" when rest.Length > 0: return Write(Walls.Previews(ArtFolder.Levels(rest[1..])), rest[0]);
                case "sheet" when rest.Length > 0: return Write(Walls.Levels(ArtFolder.Levels(rest[1..])), rest[0]);
                case "time" when rest.Length == 1: return Time(rest[0]);
                default: return null;
            }
        }
        catch (Exception e) when (e is InvalidDataException or IOException or FormatException)
        {
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    /// <summary>
    /// Returns 0 when everything passes and 1 otherwise. With write, the pictures are saved even if
    /// the level breaks rules, as the complaints are only told afterwards.
    /// </summary>
    private static int Check(string[] names, bool write)
    {
        int faulty = 0;
        foreach (var source in ArtFolder.Levels(names))
        {
            List<string> complaints;
            try
            {
                var level = Level.Paint(Scene.Read(source));
                complaints = LevelRules.Check(level);
                if (write)
                {
                    Write(Pictures.Pair(level, false), OutputFile(source.Name));
                    Write(Pictures.Pair(level, true), OutputFile(source.Name + "-ringed"));
                    Write(ChangeSheet.Of(level), OutputFile(source.Name + "-differences"));
                }
            }
            catch (InvalidDataException e)
            {
                // A level that cannot be read or painted turns into a single complaint, so the
                // loop goes on with the next one.
                complaints = [e.Message];
            }
            if (!Tell(source.Name, complaints)) faulty++;
        }
        // The pattern takes in both an empty list and a lone "catalogue" before && applies, so the
        // catalogue is checked in these two cases and left out when levels are named.
        if (names is [] or ["catalogue"] && !Tell(LevelCatalogue.FileName, CatalogueRules.Check(LevelCatalogue.Read(ArtFolder.LevelsFolder), ArtFolder.LevelsFolder))) faulty++;
        return faulty == 0 ? 0 : 1;
    }

    private static bool Tell(string name, List<string> complaints)
    {
        Console.WriteLine($"{(complaints.Count == 0 ? "ok  " : "FAIL")} {name}");
        foreach (string complaint in complaints) Console.WriteLine($"     {complaint}");
        return complaints.Count == 0;
    }

    /// <summary>
    /// Relies on Run for the first five arguments. Zoom falls back to 1, and anything but an exact
    /// B means side A.
    /// </summary>
    private static int Crop(string[] args)
    {
        var scene = Scene.Read(ArtFolder.Levels([args[0]])[0]);
        int[] n = args[1..5].Select(int.Parse).ToArray();
        float zoom = args.Length > 5 ? float.Parse(args[5]) : 1;
        char side = args.Length > 6 && args[6] == "B" ? 'B' : 'A';
        var area = SKRectI.Create(n[0], n[1], n[2], n[3]);
        // Cuts the request down to the picture: x 1500 with width 200 keeps 100 px, as x ends at
        // 1600. A part wholly outside becomes empty and is refused.
        area.Intersect(Painter.Full);
        if (area.IsEmpty) throw new InvalidDataException("that part lies outside the picture: x is 0 to 1600, y is -50 to 950");
        using var part = new Painter(scene).Paint(area, i => scene.Differences[i].Side == side);
        // Fractions of a pixel are cut off: 75 px at zoom 1.5 become 112.
        var size = new SKImageInfo((int)(part.Width * zoom), (int)(part.Height * zoom));
        return Write(part.Resize(size, new SKSamplingOptions(SKCubicResampler.Mitchell)), OutputFile("crop"));
    }

    private static int Make(string[] names)
    {
        // Without names, only the change lists are written, once per distinct file because several
        // levels may share one; nothing is judged.
        if (names.Length == 0) foreach (string file in ArtFolder.Levels(names).Select(l => l.File).Distinct()) ChangeList.Write(file);
        if (names.Length == 0) return 0;
        foreach (var source in ArtFolder.Levels(names))
        {
            var watch = Stopwatch.StartNew();
            var scene = Scene.ReadAll(source);
            var judge = new Judge(scene);
            var verdicts = judge.All();
            var good = verdicts.Where(v => v.Fault is null).Select(v => v.Change).ToList();
            // The time covers reading and judging, but not the sheets written below.
            Console.WriteLine($"{source.Name}: {verdicts.Count} ideas, {good.Count} good, {watch.ElapsedMilliseconds} ms; "
                + string.Join(" ", good.GroupBy(v => v.Kind).Select(g => $"{g.Key}:{g.Count()}")) + $" things {good.DistinctBy(v => v.Thing).Count()}");
            int n = 0;
            // Sixty changes go on a sheet, numbered from 1: 130 good ones give three files, the
            // last with 10.
            foreach (var part in good.Chunk(60)) Write(ChangeSheet.Of(scene, judge, part), OutputFile($"{source.Name}-changes{++n}"));
            // Unlike the sheets, the text also lists the rejected changes, each with its fault.
            File.WriteAllLines(Path.Combine(ArtFolder.Output, source.Name + "-changes.txt"), verdicts.Select(v => $"{scene.Puts[v.Change.Thing].Drawing} {v.Change}: {v.Fault ?? "ok"} {v.Change.Loudness}"));
        }
        return 0;
    }

    private static int Pack(string name, string file)
    {
        File.WriteAllBytes(file, ArtFolder.Builder().Build(ArtFolder.Levels([name])[0]));
        return 0;
    }

    private static int Time(string name)
    {
        var source = ArtFolder.Levels([name])[0];
        // The first turn also pays for JIT compilation and whatever is loaded only once, so it is
        // labelled apart from the five warm ones.
        for (int i = 0; i < 6; i++)
        {
            var watch = Stopwatch.StartNew();
            var level = Level.Paint(Scene.Read(source));
            // Read while the watch runs on, so the second number printed includes this one. The
            // archive below is written only to be timed.
            long painted = watch.ElapsedMilliseconds;
            LevelArchive.Write(level);
            Console.WriteLine($"{(i == 0 ? "first" : "again")}: painted in {painted} ms, whole level in {watch.ElapsedMilliseconds} ms");
        }
        return 0;
    }

    private static string OutputFile(string name) => Path.Combine(ArtFolder.Output, name + ".png");

    /// <summary>
    /// Takes over the picture: it is disposed after saving, so the caller must not use it again.
    /// The 0 serves as the exit code of commands that end here.
    /// </summary>
    private static int Write(SKBitmap picture, string file)
    {
        Pictures.Save(picture, file);
        picture.Dispose();
        Console.WriteLine(Path.GetRelativePath(".", file));
        return 0;
    }
}
