using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Gallery;

/// <summary>Puts the player into other groups of the A/B tests. Most of them decide at the start how the game is played.</summary>
internal static class TestMakers
{
    public static void Build(MakersRows rows)
    {
        var tests = ProjectContext.Require<AbControllerTws>();
        var usual = tests.GetMockGroups();
        rows.Title("Groups from the next start on");
        Action? leave = null;
        foreach (var (test, group) in usual)
        {
            string[] groups = typeof(AbTests).GetNestedType(test)?.GetEnumNames() ?? [group];
            // All begin with the name of their test.
            string[] names = [.. groups.Select(name => name[(name.IndexOf(test, StringComparison.Ordinal) + test.Length + 1)..])];
            int current = Math.Max(0, Array.IndexOf(groups, tests.GetGroup(test))), none = Array.IndexOf(groups, group);
            var list = rows.Choice(test, names, current, chosen => Keep([new(test, groups[chosen])]));
            leave += () => list.Chosen = none;
        }
        rows.Do("Take part in none", "Leave", () =>
        {
            leave?.Invoke();
            return Keep(usual);
        });
    }

    /// <summary>Writes groups into the tester's file, which the program reads when it starts.</summary>
    private static string Keep(IEnumerable<KeyValuePair<string, string>> chosen)
    {
        string file = Path.Combine(App.Current.Files.Folder, PlatformSettings.FileName);
        var settings = (File.Exists(file) ? JsonSerializer.Deserialize<JsonObject>(File.ReadAllBytes(file), JsonFormat.Standard) : null) ?? [];
        if (settings[nameof(PlatformSettings.AbGroups)] is not JsonObject groups) settings[nameof(PlatformSettings.AbGroups)] = groups = [];
        foreach (var (test, group) in chosen) groups[test] = group;
        Files.Replace(file, JsonSerializer.SerializeToUtf8Bytes(settings));
        return $"It stands in {PlatformSettings.FileName}, and holds from the next start on.";
    }
}
