using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Helper functions shared by several parts of the live events.</summary>
public static class LiveOpsUtils
{
    /// <summary>The format of all versions: a UTC timestamp.</summary>
    public const string VersionFormat = "yyyy-MM-ddTHH:mm:ssZ";

    public static bool TryParseVersion(string? version, out DateTime time) => DateTime.TryParseExact(
        version, VersionFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out time);

    /// <summary>
    /// Returns 1 when the new version is later than the old one, 0 when both are the same, and -1 when it is earlier. A missing version counts as the earliest.
    /// </summary>
    /// <exception cref="ArgumentException">A version has the wrong format.</exception>
    public static int TimeVersionCompare(string? versionOld, string? versionNew)
    {
        if (string.IsNullOrEmpty(versionOld)) return string.IsNullOrEmpty(versionNew) ? 0 : 1;
        if (string.IsNullOrEmpty(versionNew)) return -1;
        return Parse(versionNew, nameof(versionNew)).CompareTo(Parse(versionOld, nameof(versionOld)));

        static DateTime Parse(string version, string name) =>
            TryParseVersion(version, out var time) ? time : throw new ArgumentException($"{name} ({version}) can't be parsed by format {VersionFormat}", name);
    }

    /// <summary>Returns the analytics name of the place from which an event's screen was opened.</summary>
    public static LiveOpsAnalytics.OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) => placement switch
    {
        LiveOpsScreenPlacement.Tutorial or LiveOpsScreenPlacement.RewardPopup => LiveOpsAnalytics.OpenPlacement.none,
        LiveOpsScreenPlacement.GameScreen => LiveOpsAnalytics.OpenPlacement.g_event_gamescreen,
        LiveOpsScreenPlacement.WinScreen => LiveOpsAnalytics.OpenPlacement.g_event_winscreen,
        LiveOpsScreenPlacement.Banner => LiveOpsAnalytics.OpenPlacement.g_event_banner_active,
        LiveOpsScreenPlacement.LoseScreen => LiveOpsAnalytics.OpenPlacement.g_event_losescreen,
        LiveOpsScreenPlacement.Deeplink => LiveOpsAnalytics.OpenPlacement.g_event_deeplink,
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, "The event's screen can't be opened from this place."),
    };
}

/// <summary>The place from which an event's screen is opened.</summary>
[Flags]
public enum LiveOpsScreenPlacement
{
    Tutorial = 1,
    RewardPopup = 2,
    GameScreen = 4,
    WinScreen = 8,
    Banner = 16,
    LoseScreen = 32,
    Deeplink = 64,
    /// <summary>The places from which the player goes on to the main menu if the event is over.</summary>
    LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,
}
