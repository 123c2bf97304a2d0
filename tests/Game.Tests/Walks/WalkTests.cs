using System.Runtime.CompilerServices;

namespace Twinsight.Game.Tests.Walks;

/// <summary>Plays through the whole game, and compares all that a player has before him on the way with how it was.</summary>
/// <remarks>
/// Each file in "walks" is a player's tour: a line with ">" says what he does, and below it stands what was different then.
/// After a change that is meant, run this with <c>LOOKS=keep</c> in the environment, or only for some with <c>LOOKS=settings,library</c>,
/// and read in the diff what has become of it.
/// A new stop is a line with ">", and the same command fills in what follows.
/// </remarks>
public sealed class WalkTests
{
    private const int MostShown = 25;

    private static string Folder => Path.Combine(Path.GetDirectoryName(ThisFile())!, "walks");

    public static TheoryData<string> Tours =>
        [.. Directory.EnumerateFiles(Folder, "*.txt").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(Looks.Concern).Order(StringComparer.Ordinal)];

    [Theory]
    [MemberData(nameof(Tours))]
    public void A_player_finds_everything_as_it_was(string tour)
    {
        string file = Path.Combine(Folder, tour + ".txt"), then = File.ReadAllText(file).ReplaceLineEndings("\n"), now;
        using (var walker = new Walker())
            now = walker.Walk(then.Split('\n').Where(static line => line.Length > 0 && !line.StartsWith("  ", StringComparison.Ordinal)));
        if (Looks.AreKept) File.WriteAllText(file, now);
        else if (now != then) Assert.Fail(Compare(then, now) + $"\nIs that meant? Then run this test with LOOKS={tour}.");
        Assert.DoesNotContain("  STUCK: ", now);
        Assert.DoesNotContain("  ERROR: ", now);
    }

    [Fact]
    public void In_a_first_evening_one_new_thing_comes_at_a_time()
    {
        string[] things = ["ChestOpen", "Today’s goals"];
        using var walker = new Walker();
        var wins = walker.Walk(["> start", .. Enumerable.Repeat("> win; > play Default".Split("; "), 8).SelectMany(static deeds => deeds)])
            .Split("\n> ").Where(static stop => stop.StartsWith("win", StringComparison.Ordinal)).ToList();
        var first = things.Select(thing => wins.FindIndex(win => win.Contains(thing, StringComparison.Ordinal)) + 1);
        Assert.Equal([8, 7], first);
    }

    /// <summary>The first stops that differ, each with its lines that are gone (-) and new (+).</summary>
    private static string Compare(string then, string now)
    {
        var lines = new List<string>();
        foreach (var (before, after) in then.Split("\n> ").Zip(now.Split("\n> ")))
        {
            if (before == after) continue;
            string[] old = before.Split('\n'), found = after.Split('\n');
            lines.Add("> " + found[0]);
            lines.AddRange(old.Except(found).Select(static line => "- " + line));
            lines.AddRange(found.Except(old).Select(static line => "+ " + line));
            if (lines.Count > MostShown) break;
        }
        return string.Join('\n', lines.Take(MostShown));
    }

    private static string ThisFile([CallerFilePath] string file = "") => file;
}
