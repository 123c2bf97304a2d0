/*
 * Runs the developers' commands for drawn and generated levels. Run picks a command by the first
 * word and hands the rest to a method, which usually turns level names into sources with
 * ArtFolder.Levels, reads and paints their scenes, and saves the results through Write. Most
 * pictures go to the path from OutputFile, but some commands take the file from the arguments. The
 * commands "changes" and "check" belong together: the first writes the change lists, and the
 * second reports those that are out of date.
 */
using System.Diagnostics;
using Twinsight.Workshop.Levels.Maker;

namespace Twinsight.Studio;

/// <summary>The commands for developers who draw levels.</summary>
public static class ArtCommand
{
    public const string Help = """
        level <level>...                       check levels, and draw both pictures, also with rings around the differences
        check [level]...                       report broken rules in these levels; without a name, in all drawn levels and live events
        check lot <levels> [lot]               check random generated levels of all pictures; the same lot (a number) selects the same levels
        blind <folder> <levels> <lot> [events] write random levels of the ladder, or of live events, for a test with people who haven't seen them
        crop <level> x y w h [zoom] [A|B]      draw one part of a picture, for a close look
        eyes <level>                           draw both pictures as colour-blind players see them
        changes [level]...                     find out what generated levels may change, and draw it for the named levels
        crowd <level>...                       draw the picture with all guests, and without everything that may be missing in generated levels
        drawings <svg>...                      draw single drawings, large and at 60 px
        pack <level> <file.zip>                write the archive that the game loads
        sheet <file.png> [level]...            draw an overview of these levels; without a name, of all drawn ones
        previews <file.png> [level]...         draw the small pictures that menus show for these levels, in colour and in grey
        time <level>                           measure how long it takes to create a level, the first time and again
        """;

    /// <summary>Runs a command and returns its exit code; null if there is no such command or its arguments are wrong.</summary>
    public static int? Run(string[] args)
    {
        // Errors in the input or the files end as a message and exit code 1. FormatException is
        // among them because the numbers in the arguments are parsed without a check.
        try
        {
            // Slicing an empty array from 1 would throw. Without arguments the switch gets null
            // and ends in its default case.
            string[] rest = args.Length > 0 ? args[1..] : [];
            // A command whose condition fails also reaches the default case, so a wrong number of
            // arguments gives null like an unknown command.
            switch (args.FirstOrDefault())
            {
                case "level" when rest.Length > 0: return Check(rest, true);
                case "check": return Check(rest, false);
                case "blind" when rest.Length is 3 or 4: return WriteBlindTest(rest[0], int.Parse(rest[1]), int.Parse(rest[2]), rest is [.., "events"]);
                case "crop" when rest.Length >= 5: return Crop(rest);
                case "eyes" when rest.Length == 1: return Write(LevelDrawings.DrawForColourBlind(PaintedLevel.Paint(Scene.Read(ArtFolder.Levels(rest)[0]))),
                    OutputFile("eyes"));
                case "drawings" when rest.Length > 0: return Write(LevelDrawings.DrawDrawings(rest), OutputFile("drawings"));
                case "changes": return PrintChanges(rest);
                case "crowd" when rest.Length > 0: return DrawCrowdedPictures(rest);
                case "pack" when rest.Length == 2: return Pack(rest[0], rest[1]);
                // The first argument is the file to write, and the others are levels. If none
                // follow, ArtFolder.Levels returns all drawn ones.
                case "previews" when rest.Length > 0: return Write(LevelOverviews.Previews(ArtFolder.Levels(rest[1..])), rest[0]);
                case "sheet" when rest.Length > 0: return Write(LevelOverviews.Levels(ArtFolder.Levels(rest[1..])), rest[0]);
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

    private static int Check(string[] names, bool write)
    {
        // The word for events on its own skips the levels entirely.
        if (names is [ArtFolder.Events]) return CheckEvents() == 0 ? 0 : 1;
        var levels = ArtFolder.Levels(names);
        int faulty = ProblemReport.CheckAll(levels, source =>
        {
            var level = PaintedLevel.Paint(Scene.Read(source));
            var complaints = LevelRules.Check(level);
            if (write)
            {
                // A level "pond" gives pond.png, pond-ringed.png and pond-differences.png.
                Write(LevelDrawings.DrawPair(level, false), OutputFile(source.Name));
                Write(LevelDrawings.DrawPair(level, true), OutputFile(source.Name + "-ringed"));
                Write(ChangeSheet.Draw(level), OutputFile(source.Name + "-differences"));
            }
            return (source.Name, complaints);
        });
        // The sample counts as all here: it paints just a few levels, but the change lists of all
        // drawn levels and the catalogue are still checked.
        bool areAll = names is [] or [ArtFolder.Catalogue] or [ArtFolder.Sample];
        // For named levels, those with a seed other than 0 are left out, so a random lot isn't
        // asked for change lists.
        foreach (var drawn in (areAll ? ArtFolder.Levels([]) : levels.Where(l => l.Seed == 0)).Where(l => !ChangeList.IsCurrent(l)))
        {
            ProblemReport.Print(drawn.Name, [$"{ChangeList.FileName} is older than the scene or its drawings: run 'changes {drawn.Picture}' to update it"]);
            // A level with broken rules and an old list counts twice, which is harmless because
            // the exit code depends only on whether the sum is 0.
            faulty++;
        }
        if (areAll && !ProblemReport.Print(LevelCatalogue.FileName, CatalogueRules.Check(LevelCatalogue.Read(ArtFolder.LevelsFolder), ArtFolder.LevelsFolder)))
            faulty++;
        // Events are checked only if no name is given, not for the catalogue or the sample.
        if (names is []) faulty += CheckEvents();
        return faulty == 0 ? 0 : 1;
    }

    private static int CheckEvents() => EventRules.CheckAll(Path.Combine(ArtFolder.Root, "art"));

    private static int WriteBlindTest(string folder, int levels, int lot, bool ofEvents)
    {
        BlindTest.Write(folder, levels, lot, ofEvents);
        return 0;
    }

    private static int Crop(string[] args)
    {
        var scene = Scene.Read(ArtFolder.Levels([args[0]])[0]);
        int[] n = args[1..5].Select(int.Parse).ToArray();
        float zoom = args.Length > 5 ? float.Parse(args[5]) : 1;
        // Anything but a capital B means A. The arguments go by position, so a side can be given
        // only after a zoom.
        char side = args.Length > 6 && args[6] == "B" ? 'B' : 'A';
        var area = SKRectI.Create(n[0], n[1], n[2], n[3]);
        // Clips the part to the picture: x 1500 with width 200 leaves 1500 to 1600. A part that
        // lies completely outside becomes empty and is refused in the next step.
        area.Intersect(Painter.FullArea);
        if (area.IsEmpty) throw new InvalidDataException("this part is outside the picture: x must be from 0 to 1600, y from -50 to 950");
        // Takes the differences that belong to the chosen side, so that the part shows that
        // picture of the pair.
        using var part = new Painter(scene).Paint(area, i => scene.Differences[i].Side == side);
        var size = new SKImageInfo((int)(part.Width * zoom), (int)(part.Height * zoom));
        return Write(part.Resize(size, new SKSamplingOptions(SKCubicResampler.Mitchell)), OutputFile("crop"));
    }

    private static int PrintChanges(string[] names)
    {
        // Sources can share a file and differ in the hour, so each file is evaluated once; a
        // repeated key would also make ToDictionary throw. This finishes for all files before the
        // loop starts, so the lists loaded there are the new ones.
        var judged = ArtFolder.Levels(names).Select(l => l.File).Distinct().ToDictionary(file => file, ChangeList.EvaluateAndWrite);
        foreach (var source in ArtFolder.Levels(names))
        {
            var scene = Scene.ReadWithGuests(source);
            var changes = ChangeList.Load(source, scene);
            var repeated = GeneratedLevels.FindMostRepeated(source);
            Console.WriteLine($"{source.Name}: {changes.Count} changes of {changes.DistinctBy(c => c.Thing).Count()} things; the most frequent one is in {repeated[0].Share:p0} of 50 generated levels");
            if (GeneratedLevels.FindEmptyFields(source, repeated) is { Count: > 0 } lacks)
                Console.WriteLine($"     too few things drawn for this place can change in these fields: {string.Join(", ", lacks.Select(static lack => $"{lack.Field} {lack.Things}"))}");
            // The details below are for a single scene file, though for all of its selected hours.
            // With more files, the summary has to do.
            if (judged.Count != 1) continue;
            foreach (var (change, share) in repeated.Take(8))
                Console.WriteLine($"     {share:p0} {scene.Puts[change.Thing].Drawing} {change.Kind} at {scene.Puts[change.Thing].Position.X:f0},{scene.Puts[change.Thing].Position.Y:f0}");
            var evaluator = new ChangeEvaluator(scene);
            int page = 0;
            // 130 changes give three sheets with 60, 60 and 10 changes, numbered from 1.
            foreach (var part in changes.Chunk(60)) Write(ChangeSheet.Draw(scene, evaluator, part), OutputFile($"{source.Name}-changes{++page}"));
            // Lists the guests that can't be left out, with the reason. The results of the
            // evaluation are used here because they carry the faults.
            foreach (var (change, fault) in judged[source.File][source.Hour].Where(
                v => v.Fault is not null && scene.Puts[v.Change.Thing].AllowedChanges.Contains("come") && v.Change.Kind == "missing"))
                Console.WriteLine($"     the guest {scene.Puts[change.Thing].Drawing} at {scene.Puts[change.Thing].Matrix.TransX:f0},{scene.Puts[change.Thing].Matrix.TransY:f0} {fault}");
        }
        return 0;
    }

    private static int DrawCrowdedPictures(string[] names)
    {
        foreach (var source in ArtFolder.Levels(names))
            foreach (var (name, sheet) in CrowdedPictures.Draw(source)) Write(sheet, OutputFile($"{source.Name}-{name}"));
        return 0;
    }

    private static int Pack(string name, string file)
    {
        // If the name is a word that selects several levels, the first one is packed.
        File.WriteAllBytes(file, ArtFolder.CreateBuilder().Build(ArtFolder.Levels([name])[0]));
        return 0;
    }

    private static int Time(string name)
    {
        var source = ArtFolder.Levels([name])[0];
        // The first round includes one-time work such as compiling the code, so it is labelled
        // separately from the five that follow.
        for (int i = 0; i < 6; i++)
        {
            var watch = Stopwatch.StartNew();
            var level = PaintedLevel.Paint(Scene.Read(source));
            // The watch keeps running, so the second time includes reading and painting as well as
            // writing the archive.
            long painted = watch.ElapsedMilliseconds;
            LevelArchive.Write(level);
            Console.WriteLine($"{(i == 0 ? "first" : "again")}: painted in {painted} ms, whole level in {watch.ElapsedMilliseconds} ms");
        }
        return 0;
    }

    /// <summary>
    /// Outside the repository, finding the output folder throws a DirectoryNotFoundException, which
    /// Run reports like other file errors.
    /// </summary>
    internal static string OutputFile(string name) => Path.Combine(ArtFolder.Output, name + ".png");

    /// <summary>
    /// Takes over the picture and disposes it, so callers must not use it afterwards. It returns 0
    /// so that commands can pass the result on as their exit code.
    /// </summary>
    internal static int Write(SKBitmap picture, string file)
    {
        LevelDrawings.Save(picture, file);
        picture.Dispose();
        Console.WriteLine(Path.GetRelativePath(".", file));
        return 0;
    }
}
