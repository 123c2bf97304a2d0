namespace Twinsight.Slots;

/// <summary>The tournament's values that the game's servers can set for each player.</summary>
public static class SlotsRemoteValues
{
    public static readonly RemoteValue<int> Enabled = new("slots_enabled", 1, "With 1, there are tournaments.");
    public static readonly RemoteValue<int> NextUpdateHours = new("slots_next_update_h", 6,
        "The hours between two requests to the tournament's server, if it doesn't say when to ask again.");
}
