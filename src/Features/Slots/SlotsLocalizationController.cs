namespace Twinsight.Slots;

/// <summary>Creates texts with numbers in the current language. They are already in reading order, so show them with <c>Words.Plain</c>.</summary>
public static class SlotsLocalizationController
{
    private static readonly TimeSpan Hour = TimeSpan.FromHours(1), Day = TimeSpan.FromDays(1);

    /// <summary>Returns a time span in its two largest units, such as "1d 06h" or "59m 05s"; empty for a negative span.</summary>
    public static string FormatTime(TimeSpan span)
    {
        if (span < TimeSpan.Zero) return "";
        // Exactly one hour is shown in minutes, and exactly one day in hours.
        if (span > Day) return Join((int)span.TotalDays, "um_slots_active_timer_d", span.Hours, "um_slots_timer_h");
        if (span > Hour) return Join((int)span.TotalHours, "um_slots_timer_h", span.Minutes, "um_slots_active_timer_m");
        return Join((int)span.TotalMinutes, "um_slots_active_timer_m", span.Seconds, "um_slots_active_timer_s");
    }

    /// <summary>Returns the payouts of a symbol, with a line for each number of matches; null when it pays nothing.</summary>
    public static string? GetPaysText(SlotMachineItems symbol) => SlotsController.Instance.SlotMachineController.GetPaysForItem(symbol) is not { } pays
        ? null
        : string.Join('\n', pays.Select(cell => string.Format(Text("um_slots_pays_mask"), cell.MatchByte, Numbers.Text(cell.Value))));

    /// <summary>Returns the size of the celebration for a win.</summary>
    public static SlotsDiamondsParticleSystemType GetParticleSystemType(int reward) => reward switch
    {
        < 100 => SlotsDiamondsParticleSystemType.Small,
        < 1000 => SlotsDiamondsParticleSystemType.Medium,
        _ => SlotsDiamondsParticleSystemType.Jackpot,
    };

    private static string Join(int first, string firstUnit, int second, string secondUnit) => Numbers.Time(first, Text(firstUnit), second, Text(secondUnit));

    private static string Text(string key) => LocalizationController.Instance?.GetValueByKey(key) ?? "";
}
