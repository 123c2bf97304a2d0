using System.Text.RegularExpressions;

namespace Twinsight.Game.Tests;

/// <summary>Tests the order of the folders in src/Game: each uses only those above it in the table of the README there.</summary>
public sealed partial class RoomsTests
{
    private static readonly string Source = FindSource();

    // The names of the folders in the order of the table.
    private static readonly List<string> Rooms =
    [
        .. File.ReadLines(Path.Combine(Source, "README.md")).SkipWhile(static line => !line.StartsWith("| Folder |", StringComparison.Ordinal))
            .Skip(2).TakeWhile(static line => line.StartsWith('|')).Select(static row => row.Split('`')[1]),
    ];

    [Fact]
    public void A_folder_uses_only_those_above_it_in_the_table()
    {
        var files = new List<(string File, int Room, string Code)>();
        foreach (string folder in Directory.GetDirectories(Source))
        {
            string name = Path.GetFileName(folder);
            if (name is "bin" or "obj") continue;
            int room = Rooms.IndexOf(name);
            Assert.True(room >= 0, $"The folder '{name}' is missing in the table in src/Game/README.md.");
            foreach (string file in Directory.GetFiles(folder, "*.cs", SearchOption.AllDirectories))
                files.Add((Path.GetRelativePath(Source, file).Replace('\\', '/'), room, Quiet().Replace(File.ReadAllText(file), " ")));
        }
        // If several folders declare the same name, the first one in the table counts.
        var homes = files.SelectMany(static f => Declared().Matches(f.Code).Select(type => (Name: type.Groups[1].Value, f.Room)))
            .GroupBy(static type => type.Name).ToDictionary(static same => same.Key, static same => same.Min(static type => type.Room));
        var wrong = (from f in files
                     from name in Used().Matches(f.Code).Select(static use => use.Value).Distinct()
                     where homes.GetValueOrDefault(name) > f.Room
                     select $"{f.File} uses {name} of {Rooms[homes[name]]}").ToList();
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    private static string FindSource()
    {
        for (DirectoryInfo? folder = new(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, "src", "Game") is var source && File.Exists(Path.Combine(source, "README.md"))) return source;
        throw new DirectoryNotFoundException("The source code, which this test reads, was not found above the test's folder.");
    }

    /// <summary>Matches code that names no types: comments, strings and the members of enums.</summary>
    [GeneratedRegex("""//[^\n]*|"(\\.|[^"\\\n])*"|(?<=\benum \w+\s*)\{[^}]*\}""")]
    private static partial Regex Quiet();

    [GeneratedRegex(@"^(?:\w+ )*(?:class|struct|record|interface|enum|delegate [\w<>?]+) (\w+)", RegexOptions.Multiline)]
    private static partial Regex Declared();

    /// <summary>Matches names that can be types: not after a dot, and not in a declaration or an assignment.</summary>
    [GeneratedRegex(@"(?<![\w.]|(?:\b(?:int|bool|float|double|string|[A-Z]\w*)|[\w>?\])]>|\])\?? )[A-Z]\w*\b(?! =[^=>]|:)|(?<=\b(?:Pictavo|UI)\.)\w+")]
    private static partial Regex Used();
}
