namespace Twinsight.Game;

/// <summary>The keys of the saved record of the level being played. The next start uses it to detect that the program was closed during a level.</summary>
internal static class PlayedLevelRecord
{
    /// <summary>The value is 1 while a level is being played.</summary>
    public const string IsPlaying = "g_lose.close_app";

    public const string Level = IsPlaying + ".level", Source = IsPlaying + ".source", Stage = IsPlaying + ".stage", Mode = IsPlaying + ".mode";

    /// <summary>The number of differences found, and the number to find.</summary>
    public const string Count = IsPlaying + ".count", CountTotal = IsPlaying + ".count_total";

    public const string FinishedCount = IsPlaying + ".finished_count";
}
