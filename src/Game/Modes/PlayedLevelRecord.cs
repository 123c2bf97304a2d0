namespace Twinsight.Game;

/// <summary>Under which names a level is on record while it is played, so that the next start knows whether the program was closed in it.</summary>
internal static class PlayedLevelRecord
{
    /// <summary>1 while a level is played.</summary>
    public const string IsPlaying = "g_lose.close_app";

    public const string Level = IsPlaying + ".level", Source = IsPlaying + ".source", Stage = IsPlaying + ".stage", Mode = IsPlaying + ".mode";

    /// <summary>How many differences are found, and of how many.</summary>
    public const string Count = IsPlaying + ".count", CountTotal = IsPlaying + ".count_total";

    public const string FinishedCount = IsPlaying + ".finished_count";
}
