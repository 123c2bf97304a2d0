using System.Runtime.CompilerServices;

namespace Twinsight.Game.Tests.Walks;

/// <summary>Plays scripted walks through the whole game and compares everything that a player sees with the saved walks.</summary>
/// <remarks>
/// Each file in "walks" is one walk: a line with ">" lists the player's actions, and the lines below it list what changed.
/// After an intended change, run this test with <c>LOOKS=keep</c> in the environment, or with <c>LOOKS=settings,library</c> for some walks only,
/// and check the diff.
/// To add a stop, write its line with ">". The same command adds the lines below it.
/// </remarks>
public sealed class WalkTests
{
    private const int MaxShown = 25;

    private static string Folder => Path.Combine(Path.GetDirectoryName(ThisFile())!, "walks");

    public static TheoryData<string> Tours =>
        [.. Directory.EnumerateFiles(Folder, "*.txt").Select(static file => Path.GetFileNameWithoutExtension(file))
            .Where(LooksVariable.ShouldCompare).Order(StringComparer.Ordinal)];

    [Theory]
    [MemberData(nameof(Tours))]
    public void The_whole_walk_is_the_same_as_the_saved_one(string tour)
    {
        string file = Path.Combine(Folder, tour + ".txt"), then = File.ReadAllText(file).ReplaceLineEndings("\n"), now;
        using (var walker = new Walker())
            now = walker.Walk(then.Split('\n').Where(static line => line.Length > 0 && !line.StartsWith("  ", StringComparison.Ordinal)));
        if (LooksVariable.ShouldOverwrite) File.WriteAllText(file, now);
        else if (now != then) Assert.Fail(Compare(then, now) + $"\nIf this change is intended, run this test with LOOKS={tour}.");
        Assert.DoesNotContain("  STUCK: ", now);
        Assert.DoesNotContain("  ERROR: ", now);
    }

    [Fact]
    public void New_features_of_the_first_evening_appear_after_different_wins()
    {
        string[] things = ["ChestOpen", "Today’s goals"];
        using var walker = new Walker();
        var wins = walker.Walk(["> start", .. Enumerable.Repeat("> win; > play Default".Split("; "), 8).SelectMany(static deeds => deeds)])
            .Split("\n> ").Where(static stop => stop.StartsWith("win", StringComparison.Ordinal)).ToList();
        var first = things.Select(thing => wins.FindIndex(win => win.Contains(thing, StringComparison.Ordinal)) + 1);
        Assert.Equal([8, 7], first);
    }

    /// <summary>Returns the first stops that differ, each with its missing (-) and new (+) lines.</summary>
    private static string Compare(string then, string now)
    {
        var lines = new List<string>();
        foreach (var (before, after) in then.Split("\n> ").Zip(now.Split("\n> ")))
        {
            if (before == after) continue;
            string[] old = SplitIntoLines(before), found = SplitIntoLines(after);
            lines.Add("> " + found[0]);
            lines.AddRange(old.Except(found).Select(static line => "- " + line));
            lines.AddRange(found.Except(old).Select(static line => "+ " + line));
            if (lines.Count > MaxShown) break;
        }
        return string.Join('\n', lines.Take(MaxShown));
    }

    /// <summary>Returns the lines of a stop, with each saved value on its own line, because the first stops save more than a hundred at once.</summary>
    private static string[] SplitIntoLines(string stop)
    {
        const string saved = "  saved: ";
        return [.. stop.Split('\n').SelectMany(static line =>
            line.StartsWith(saved, StringComparison.Ordinal) ? line[saved.Length..].Split(", ").Select(static value => saved + value) : [line])];
    }

    private static string ThisFile([CallerFilePath] string file = "") => file;
}
