namespace Twinsight.Slots;

/// <summary>The pictures of the symbols on the reels and of the medals.</summary>
public static class SlotsPictures
{
    public static string NameOf(SlotMachineItems symbol) => symbol switch
    {
        SlotMachineItems.Diamond1 => "reel-gem",
        SlotMachineItems.Diamond3 => "reel-gems",
        SlotMachineItems.Basket => "reel-basket",
        SlotMachineItems.Bag => "reel-bag",
        SlotMachineItems.Chest => "reel-chest",
        _ => "reel-mountain",
    };

    public static string NameOf(TrophyType medal) => medal switch
    {
        TrophyType.Gold => "medal-gold",
        TrophyType.Silver => "medal-silver",
        TrophyType.Bronze => "medal-bronze",
        _ => "medal-copper",
    };

    internal static Picture? Of(SlotMachineItems symbol) => Icons.Get(NameOf(symbol));

    /// <summary>Returns the colour for the place that is written on a medal.</summary>
    internal static SKColor GetTextColor(TrophyType medal) => medal switch
    {
        TrophyType.Gold => new(0x66, 0x3B, 0x00),
        TrophyType.Silver => new(0x36, 0x41, 0x58),
        TrophyType.Bronze => new(0x36, 0x18, 0x04),
        _ => new(0x5A, 0x26, 0x22),
    };
}
