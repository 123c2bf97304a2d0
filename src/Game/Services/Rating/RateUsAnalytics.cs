using System.Globalization;

namespace Twinsight.Game;

/// <summary>Sends analytics events when players are asked for a rating, when they respond, and when a request is not allowed.</summary>
public static class RateUsAnalytics
{
    private const string ModuleVersion = "1.3.7";

    private enum Events { rate_us_display, rate_us_failed, rate_us_action }

    /// <summary>Whether the popup is the game's own or the device's.</summary>
    public enum Type { custom, standart }

    /// <summary>The part of the game in which the player is asked.</summary>
    public enum Placement { core, dc, liveops, custom_1, custom_2, custom_3 }

    public enum RateFailedReason { level_failed, previous_level_failed, days_after_rate, crash, anr }

    public enum Action { yes, no }

    /// <summary>Whether the request was due by the rules or triggered by other code.</summary>
    public enum Reason { planned, extended }

    public static void SendDisplayEvent(int successCounter, Type type, Placement placement, Reason reason) =>
        CreateEvent(Events.rate_us_display, successCounter)
            .AddParam("type", type).AddParam("placement", placement).AddParam("module_ver", ModuleVersion).AddParam("reason", reason).Send();

    public static void SendFailedEvent(int successCounter, Type type, Placement placement, IEnumerable<RateFailedReason> reasons) =>
        CreateEvent(Events.rate_us_failed, successCounter)
        .AddParam("reason", $"[{string.Join(',', reasons.Order())}]").AddParam("type", type).AddParam("placement", placement)
        .AddParam("module_ver", ModuleVersion).Send();

    public static void SendActionEvent(int successCounter, Type type, Placement placement, Action action) => CreateEvent(Events.rate_us_action, successCounter)
        .AddParam("type", type).AddParam("action", action).AddParam("placement", placement).AddParam("module_ver", ModuleVersion).Send();

    private static QuorvaneAnalytics CreateEvent(Events name, int successCounter) =>
        QuorvaneAnalytics.Create(name).AddParam("game_number_complete", successCounter.ToString(CultureInfo.InvariantCulture));
}
