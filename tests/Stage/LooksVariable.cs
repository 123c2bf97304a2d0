namespace Twinsight.Tests;

/// <summary>Reads the environment variable LOOKS, which controls the tests that compare screens and walks with saved files.</summary>
/// <remarks>
/// <c>keep</c> overwrites every saved file that differs; <c>settings,menu-art</c> does so only for names that begin with one of these, and skips all others.
/// </remarks>
public static class LooksVariable
{
    private static readonly string[] Names =
        (Environment.GetEnvironmentVariable("LOOKS") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Whether saved files that differ are overwritten instead of failing the test.</summary>
    public static bool ShouldOverwrite => Names.Length > 0;

    /// <summary>Whether the page or walk with this name is compared at all.</summary>
    public static bool ShouldCompare(string name) => Names is [] or ["keep"] || Array.Exists(Names, start => name.StartsWith(start, StringComparison.Ordinal));
}
