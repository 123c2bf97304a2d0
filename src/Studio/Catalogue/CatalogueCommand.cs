/*
 * Runs the command-line commands that extend, re-choose, repair and publish the levels. Run
 * matches the arguments, starts one command and turns expected exceptions into exit code 1. The
 * commands that choose levels read the catalogue, leave the choice to a maker object and pass it
 * IsGood, which paints a candidate and checks its rules. Results reach the JSON file through
 * Rewrite, which edits its text, so a catalogue object that was read earlier doesn't show them.
 * Indices count the tutorial as 0, although it isn't in the Ladder list: entry 0 of that list has
 * index 1.
 */
using System.Text;
using Twinsight.Workshop.Levels.Maker;
using Files = Twinsight.Engine.Files;

namespace Twinsight.Studio;

/// <summary>The commands that extend and check the game's list of levels, and that create all files of the content server.</summary>
public static class CatalogueCommand
{
    public const string Help = """
        ladder <levels>                        extend the ladder in art/levels/catalogue.json to this number of levels
        ladder anew <levels>                   choose all levels again except for the first seven of the ladder (takes an hour)
        crown                                  choose the levels for coins again, one before every fifth level of the ladder
        ladder <place>...                      after a change of these pictures, replace their generated levels that now break a rule
        mend <level>                           replace as few generated levels as possible, from this number on, until all rules are kept (takes minutes)
        publish <folder>                       write all files of the content server: levels, pictures in pieces, previews and lists
        """;

    // The width of the column with the names in the catalogue's file.
    private const int NameWidth = 38;

    /// <summary>Runs a command and returns its exit code; null if there is no such command or its arguments are wrong.</summary>
    public static int? Run(string[] args)
    {
        using var stop = new CtrlCHandler();
        try
        {
            // The order matters: "ladder 200" and "ladder anew 200" must be tried before the
            // general "ladder" case, which takes its arguments as places. "ladder anew x"
            // therefore ends there too, and is normally refused because no place is called "anew".
            switch (args)
            {
                case ["ladder", var levels] when int.TryParse(levels, out int count): return Continue(count, stop.Token);
                case ["ladder", "anew", var levels] when int.TryParse(levels, out int count): return RebuildCatalogue(count, stop.Token);
                case ["crown"]: return ChoosePremiumLevels(stop.Token);
                case ["ladder", _, ..]: return ReplaceFaultyLevels(args[1..], stop.Token);
                case ["mend", var level] when int.TryParse(level, out int first): return RepairLadder(first, stop.Token);
                case ["publish", var folder]: return Publish(folder, stop.Token);
                default: return null;
            }
        }
        catch (OperationCanceledException)
        {
            Console.Error.WriteLine("stopped; the finished part is kept");
            return 1;
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            // These exceptions stand for bad content or file trouble, so the message is enough.
            // Other exceptions pass through with their stack trace.
            Console.Error.WriteLine(e.Message);
            return 1;
        }
    }

    private static int RebuildCatalogue(int count, CancellationToken stop)
    {
        // If this is interrupted, the levels chosen so far are kept, and "ladder" and "crown" continue from there.
        Rewrite(static text => ShortenList(ShortenList(text, "Premium", 0), "Ladder", LadderDifficulty.FixedLevels - 1));
        // The operands run from left to right, so the ladder is complete in the file before the
        // premium levels are chosen from it. Both return 0 on success, and so does their sum.
        return Continue(count, stop) + ChoosePremiumLevels(stop);
    }

    private static int ChoosePremiumLevels(CancellationToken stop)
    {
        Rewrite(static text => ShortenList(text, "Premium", 0));
        var catalogue = LevelCatalogue.Read(ArtFolder.LevelsFolder);
        var maker = new PremiumLevelChooser(catalogue, ArtFolder.LevelsFolder);
        // Includes the last level of the ladder: 52 entries give the indices 5, 10 to 50, which
        // are the 52 / 5 = 10 premium levels that LadderDifficulty.Check asks for.
        for (int i = LadderDifficulty.PremiumStep; i <= catalogue.Ladder.Count; i += LadderDifficulty.PremiumStep)
        {
            var level = maker.ChooseLevelBefore(i, source => IsGood(source, stop));
            Rewrite(text => Add(text, "Premium", FormatLine(level)));
            Console.WriteLine($"{i,4} {level.Name}");
        }
        return 0;
    }

    /// <summary>
    /// The count includes the tutorial, so 100 fills the Ladder list up to 99 entries. If the
    /// ladder is already that long, nothing changes.
    /// </summary>
    private static int Continue(int count, CancellationToken stop)
    {
        var catalogue = LevelCatalogue.Read(ArtFolder.LevelsFolder);
        var maker = CreateExtender(catalogue, stop);
        // Index 0 is the tutorial.
        for (int i = catalogue.Ladder.Count + 1; i < count; i++)
        {
            // The extender adds its choice to its own list, so its next index stays in step with
            // i, although the catalogue object keeps its old length.
            var level = maker.Next(source => IsGood(source, stop));
            // Each level is saved at once, so that nothing is lost if this is interrupted.
            string stage = StagePlace.Of(i) is { IsFirst: true, Stage: var number } ? $"\n    // Stage {number}\n" : "";
            Rewrite(text => Add(text, "Ladder", stage + FormatLine(level)));
            Console.WriteLine($"{i,4} {level.Name}");
        }
        return 0;
    }

    private static int ReplaceFaultyLevels(string[] places, CancellationToken stop)
    {
        string folder = ArtFolder.LevelsFolder;
        if (places.FirstOrDefault(place => !File.Exists(Path.Combine(folder, place, "scene.xml"))) is { } unknown)
            throw new InvalidDataException($"there is no place '{unknown}' in {folder}");
        var catalogue = LevelCatalogue.Read(folder);
        var maker = CreateExtender(catalogue, stop);
        int failed = 0;
        // Goes from the first level to the last, because ReplaceLevel compares a level with the
        // earlier ones, which must be final by then.
        foreach (var (i, level) in catalogue.Ladder.Index())
        {
            // Seed 0 marks a level with hand-drawn differences, which has nothing to generate
            // again.
            if (LevelSource.Parse(level.Name, folder) is not { Seed: not 0 } source || !places.Contains(source.Place)) continue;
            string? name = maker.ReplaceLevel(i + 1, level.Differences, places, other => IsGood(other, stop))?.Name;
            if (name == level.Name) continue;
            // The old level stays in the file and the search goes on with the next one; only the
            // exit code becomes 1 at the end.
            if (name is null)
            {
                Console.Error.WriteLine($"{i + 1,4} {level.Name} breaks a rule, but no other level of its picture fits here");
                failed++;
                continue;
            }
            Replace(level.Name, name, i + 1);
        }
        return failed == 0 ? 0 : 1;
    }

    private static int RepairLadder(int first, CancellationToken stop)
    {
        var catalogue = LevelCatalogue.Read(ArtFolder.LevelsFolder);
        // The whole choice must be found before the first name is replaced, so a failed or
        // interrupted search leaves the file as it was.
        if (new LadderRepairer(catalogue, ArtFolder.LevelsFolder, first).Repair(source => IsGood(source, stop)) is not { } chosen)
            throw new InvalidDataException($"no choice of levels from number {first} on keeps all rules: use a smaller number, or add guests to the pictures that 'check sample' reports");
        foreach (var (i, level) in chosen) Replace(catalogue.Ladder[i - 1].Name, level.Name, i);
        return 0;
    }

    private static void Replace(string old, string name, int index)
    {
        // Matches the name with its quotes, comma and padding, so that no part of a longer name is
        // hit and the columns stay aligned. A name of 10 letters takes 13 characters and 25
        // spaces. The padding must be the same as in FormatLine, otherwise nothing is found and
        // the text stays unchanged.
        Rewrite(text => text.Replace($"{$"\"{old}\",",-NameWidth}", $"{$"\"{name}\",",-NameWidth}"));
        Console.WriteLine($"{index,4} {name}");
    }

    private static LadderExtender CreateExtender(LevelCatalogue catalogue, CancellationToken stop) =>
        new(catalogue, ArtFolder.LevelsFolder, ArtFolder.CreateBuilder(), source => EaseOf(source, stop));

    private static void Rewrite(Func<string, string> change)
    {
        string file = Path.Combine(ArtFolder.LevelsFolder, LevelCatalogue.FileName);
        // Reads the file anew for each change, so that successive edits build on each other.
        Files.Replace(file, Encoding.UTF8.GetBytes(change(File.ReadAllText(file))));
    }

    private static double EaseOf(LevelSource source, CancellationToken stop)
    {
        using var level = PaintedLevel.Paint(Scene.Read(source), new ParallelOptions { CancellationToken = stop });
        var clutter = new VisualClutter(level.Background);
        // Early levels show at most eight differences.
        return level.Sprites.Where(sprite => sprite.Difference.Number <= 8).Average(sprite => EaseEstimator.Estimate(level, sprite, clutter));
    }

    private static bool IsGood(LevelSource source, CancellationToken stop)
    {
        string? fault;
        try
        {
            fault = LevelRules.Check(PaintedLevel.Paint(Scene.Read(source), new ParallelOptions { CancellationToken = stop })).FirstOrDefault();
        }
        catch (InvalidDataException e)
        {
            // A picture that can't be read or painted counts as a broken rule, so the search goes
            // on with another candidate. A cancellation isn't caught here and ends the command in
            // Run.
            fault = e.Message;
        }
        if (fault is not null) Console.WriteLine($"     {source.Name} is skipped: {fault}");
        return fault is null;
    }

    /// <summary>
    /// The line has no comma at its end, because Add puts one before it where needed. The width 9
    /// fits the longest grade, "Medium", with its quotes and comma.
    /// </summary>
    private static string FormatLine(CatalogueLevel level) =>
        $$"""    { "Name": {{$"\"{level.Name}\",",-NameWidth}} "Difficulty": {{$"\"{level.Difficulty}\",",-9}} "Differences": {{level.Differences,2}}, "Seconds": {{level.Seconds,3}} }""";

    // The file is edited as text, to keep the comments that developers write in it.
    private static string Add(string catalogue, string list, string line)
    {
        var (start, end) = Find(catalogue, list);
        // The last closing brace ends the last level. Without one the list is empty, and the new
        // line must not follow a comma.
        int last = catalogue.LastIndexOf('}', end, end - start);
        return last < 0 ? $"{catalogue[..start]}\n{line}\n  {catalogue[end..]}" : $"{catalogue[..(last + 1)]},\n{line}{catalogue[(last + 1)..]}";
    }

    /// <summary>Returns the catalogue with a list shortened to its first levels.</summary>
    private static string ShortenList(string catalogue, string list, int levels)
    {
        var (start, end) = Find(catalogue, list);
        int kept = start;
        // Each round moves past one closing brace, and a list with fewer levels is kept up to its
        // last one. The comma and comments after the last kept level are dropped; with 0 levels,
        // everything between the brackets goes.
        for (int i = 0; i < levels && catalogue.IndexOf('}', kept, end - kept) is >= 0 and var next; i++) kept = next + 1;
        return $"{catalogue[..kept]}\n  {catalogue[end..]}";
    }

    // Finds the text between a list's brackets.
    private static (int Start, int End) Find(string catalogue, string list)
    {
        // The list must exist, and no comment or name inside it may contain a closing bracket,
        // since the first one found is taken as its end.
        int start = catalogue.IndexOf('[', catalogue.IndexOf($"\"{list}\":", StringComparison.Ordinal)) + 1;
        return (start, catalogue.IndexOf(']', start));
    }

    private static int Publish(string folder, CancellationToken stop)
    {
        var content = new LevelContent(ArtFolder.LevelsFolder, ArtFolder.CreateBuilder());
        var pictures = new PictureContent(ArtFolder.PiecesFolder, ArtFolder.CreateBuilder());
        int files = 0;
        long bytes = 0;
        foreach (string path in pictures.Paths.Concat(content.Paths))
        {
            // Each source returns null for a path that it doesn't know, so the pictures are asked
            // first and then the levels.
            byte[] file = pictures.Read(path, stop) ?? content.Read(path, stop) ?? throw new InvalidDataException($"there is no '{path}'");
            Files.Replace(Path.Combine(folder, path), file);
            files++;
            bytes += file.Length;
        }
        // The shift divides by 1,048,576 and rounds down: 3,500,000 bytes are shown as 3 MB.
        Console.WriteLine($"{files} files, {bytes >> 20} MB");
        return 0;
    }
}
