namespace Twinsight.Slots;

/// <summary>Names and default values for the tournament's server.</summary>
internal static class Constants
{
    public const string ModuleName = "slots", ModuleVersion = "1.0.0", LogTag = "[slots]";

    public const string BackendEndpoint = "/slot", TimeStampEndpoint = "/timestamp";
    public const string TimeHeader = "X-Quor-Time", StateHeader = "X-Quor-State", NextUpdateTimeHeader = "X-Quor-Update-Time";

    /// <summary>The status of a tournament that the server has cancelled.</summary>
    public const string ForceKillStatus = "not.found";

    public const string Title = "um_slots_title";
}
