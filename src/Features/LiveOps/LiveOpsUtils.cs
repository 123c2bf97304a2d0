using System.Globalization;

namespace Twinsight.LiveOps;

/// <summary>Small rules that several parts of the events share.</summary>
public static class LiveOpsUtils
{
    /// <summary>The form of all versions: a moment in universal time.</summary>
    public const string VersionFormat = "yyyy-MM-ddTHH:mm:ssZ";

    public static bool TryParseVersion(string? version, out DateTime time) => DateTime.TryParseExact(
        version, VersionFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out time);

    /// <summary>1 when the new version is later than the old one, 0 when they are the same, -1 when it is earlier. Any version is later than none.</summary>
    /// <exception cref="ArgumentException">One of them is no version.</exception>
    public static int TimeVersionCompare(string? versionOld, string? versionNew)
    {
        if (string.IsNullOrEmpty(versionOld)) return string.IsNullOrEmpty(versionNew) ? 0 : 1;
        if (string.IsNullOrEmpty(versionNew)) return -1;
        return Parse(versionNew, nameof(versionNew)).CompareTo(Parse(versionOld, nameof(versionOld)));

        static DateTime Parse(string version, string name) =>
            TryParseVersion(version, out var time) ? time : throw new ArgumentException($"{name} ({version}) can't be parsed by format {VersionFormat}", name);
    }

    /// <summary>How the statistics name the place from which the event's screen was opened.</summary>
    public static LiveOpsAnalytics.OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) => placement switch
    {
        LiveOpsScreenPlacement.Tutorial or LiveOpsScreenPlacement.RewardPopup => LiveOpsAnalytics.OpenPlacement.none,
        LiveOpsScreenPlacement.GameScreen => LiveOpsAnalytics.OpenPlacement.g_event_gamescreen,
        LiveOpsScreenPlacement.WinScreen => LiveOpsAnalytics.OpenPlacement.g_event_winscreen,
        LiveOpsScreenPlacement.Banner => LiveOpsAnalytics.OpenPlacement.g_event_banner_active,
        LiveOpsScreenPlacement.LoseScreen => LiveOpsAnalytics.OpenPlacement.g_event_losescreen,
        LiveOpsScreenPlacement.Deeplink => LiveOpsAnalytics.OpenPlacement.g_event_deeplink,
        _ => throw new ArgumentOutOfRangeException(nameof(placement), placement, "The event's screen is not opened from there."),
    };
}

/// <summary>From where the event's screen is opened.</summary>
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
    /// <summary>The places from which a player who comes too late is led to the menu.</summary>
    LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,
}
