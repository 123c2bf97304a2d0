using System.Text.Json;
using System.Text.Json.Nodes;

namespace Twinsight.Gallery;

/// <summary>The page "A/B tests" of the developer panel (F12): moves the player to other groups, from the next start on.</summary>
internal static class AbTestDeveloperPage
{
    public static void Build(DeveloperRows rows)
    {
        var tests = ProjectContext.Require<AbControllerTws>();
        var usual = tests.GetMockGroups();
        rows.Title("Groups after the next start");
        Action? leave = null;
        foreach (var (test, group) in usual)
        {
            string[] groups = typeof(AbTests).GetNestedType(test)?.GetEnumNames() ?? [group];
            // The names of all groups begin with the name of their test.
            string[] names = [.. groups.Select(name => name[(name.IndexOf(test, StringComparison.Ordinal) + test.Length + 1)..])];
            int current = Math.Max(0, Array.IndexOf(groups, tests.GetGroup(test))), none = Array.IndexOf(groups, group);
            var list = rows.Choice(test, names, current, chosen => SaveGroups([new(test, groups[chosen])]));
            leave += () => list.Chosen = none;
        }
        rows.AddButtonRow("Leave all tests", "Leave", () =>
        {
            leave?.Invoke();
            return SaveGroups(usual);
        });
    }

    /// <summary>Saves the chosen groups to the platform settings file, which the program reads at its start.</summary>
    private static string SaveGroups(IEnumerable<KeyValuePair<string, string>> chosen)
    {
        string file = Path.Combine(App.Current.Files.Folder, PlatformSettings.FileName);
        var settings = (File.Exists(file) ? JsonSerializer.Deserialize<JsonObject>(File.ReadAllBytes(file), JsonFormat.Standard) : null) ?? [];
        if (settings[nameof(PlatformSettings.AbGroups)] is not JsonObject groups) settings[nameof(PlatformSettings.AbGroups)] = groups = [];
        foreach (var (test, group) in chosen) groups[test] = group;
        Files.Replace(file, JsonSerializer.SerializeToUtf8Bytes(settings));
        return $"Saved in {PlatformSettings.FileName}. This applies after the next start.";
    }
}
