namespace Twinsight.Tests;

/// <summary>What the environment's LOOKS asks of the tests that compare with kept pictures and walks.</summary>
/// <remarks>
/// <c>keep</c> writes anew whatever differs; <c>settings,menu-art</c> does so for the pages or walks whose names begin like that, and passes over all others.
/// </remarks>
public static class Looks
{
    private static readonly string[] Names =
        (Environment.GetEnvironmentVariable("LOOKS") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    /// <summary>Whether what differs is written, not complained about.</summary>
    public static bool AreKept => Names.Length > 0;

    /// <summary>Whether a page or walk is compared at all.</summary>
    public static bool Concern(string name) => Names is [] or ["keep"] || Array.Exists(Names, start => name.StartsWith(start, StringComparison.Ordinal));
}
