using static Twinsight.Slots.SlotsAnalytics.AnalyticsEvent;

namespace Twinsight.Slots;

/// <summary>Sends the analytics events of the tournament.</summary>
public static class SlotsAnalytics
{
    /// <summary>The names of the events.</summary>
    public enum AnalyticsEvent { slot_banner_show, slot_screen, slot_screen_action, slot_new, slot_finish, slot_spin }

    /// <summary>The windows. The names are sent to analytics.</summary>
    public enum AnalyticsWindowType { sl_next_time, sl_rewards, sl_combinations, sl_leaderboard, sl_slots, sl_onboarding, sl_banner, sl_widget }

    /// <summary>The player's actions. The names are sent to analytics.</summary>
    public enum AnalyticsAction { spin, claim, @continue, ok, back, play }

    /// <summary>Sends an event about a tournament; does nothing if the tournament has no name.</summary>
    public static void SendEvent(AnalyticsEvent analyticsEvent, string? eventId, params ReadOnlySpan<(string Key, object? Value)> parameters)
    {
        if (string.IsNullOrEmpty(eventId)) return;
        var builder = QuorvaneAnalytics.Create(analyticsEvent);
        foreach (var (key, value) in parameters) builder.AddParam(key, value);
        builder.AddParam("id", eventId).AddParam("module_ver", Constants.ModuleVersion).Send();
    }

    public static void BannerShown(string id) => SendEvent(slot_banner_show, id);

    public static void NewSlot(string id, bool isActive) => SendEvent(slot_new, id, ("state", isActive ? "active" : "wait"));

    /// <param name="award">The medal; empty for none.</param>
    public static void FinishSlot(string name, string award, string place) => SendEvent(slot_finish, name, ("award", award), ("place", place));

    /// <summary>Reports that the player had no chip for a spin.</summary>
    public static void SpinFail(string name, int totalDiamonds) => SendEvent(slot_spin, name, ("type", "no_spins"), ("diamonds", totalDiamonds));

    /// <param name="spins">The number of symbols by which each reel has turned.</param>
    public static void SpinSuccess(string name, int totalDiamonds, IReadOnlyList<int> spins, int reward) => SendEvent(slot_spin, name,
        [("award", reward), .. spins.Select((steps, reel) => ($"reel{reel + 1}", (object?)steps)), ("type", "spin"), ("diamonds", totalDiamonds)]);

    /// <summary>Reports that a window was opened; does nothing for the banner.</summary>
    /// <param name="place">The player's place, from 0; -1 if unknown.</param>
    /// <param name="totalSpins">The number of the player's chips.</param>
    /// <param name="step">The page, from 1; 0 for a window without pages.</param>
    public static void SlotsScreen(
        AnalyticsWindowType type, string name, int totalDiamonds, int place, int totalSpins, SlotsOpenPlacement from, int step = 0)
    {
        if (type != AnalyticsWindowType.sl_banner)
            SendEvent(slot_screen, name, [.. CreateSlotScreenData(type, totalDiamonds, totalSpins, place, step), ("placement", from)]);
    }

    /// <summary>Reports what the player did in a window, on the banner, or on the tile after a win.</summary>
    /// <inheritdoc cref="SlotsScreen"/>
    public static void SlotsScreenAction(
        AnalyticsWindowType type, string name, int totalDiamonds, int place, int totalSpins, AnalyticsAction action, int step = 0) =>
        SendEvent(slot_screen_action, name, [.. CreateSlotScreenData(type, totalDiamonds, totalSpins, place, step), ("action", action)]);

    private static (string Key, object? Value)[] CreateSlotScreenData(AnalyticsWindowType type, int totalDiamonds, int totalSpins, int place, int step) =>
        [("type", step > 0 ? $"{type}{step}" : type.ToString()), ("diamonds", totalDiamonds), ("spins", totalSpins), ("place", place + 1)];
}
