using static Twinsight.Slots.SlotMachineItems;

namespace Twinsight.Slots;

/// <summary>The tables of the game's slot machine. Every second spin wins something, and the average win of all spins is 25 points.</summary>
/// <remarks>
/// A reel turns by 5 to 102 symbols, with equal probability. These are 98 possible numbers, a
/// multiple of the 14 symbols on a strip, so each position on a strip is equally likely too.
/// </remarks>
public static class MachineTables
{
    public static SlotsSlotMachineSequences Reels => new()
    {
        Sequences =
        [
            Strip(Diamond1, Basket, Diamond3, Diamond1, Bag, Diamond3, Mountain, Diamond1, Basket, Chest, Diamond1, Bag, Diamond3, Basket),
            Strip(Diamond3, Diamond1, Bag, Basket, Diamond1, Chest, Diamond3, Basket, Diamond1, Mountain, Diamond3, Diamond1, Basket, Bag),
            Strip(Basket, Diamond1, Chest, Diamond3, Diamond1, Basket, Bag, Diamond1, Diamond3, Bag, Basket, Diamond1, Mountain, Diamond3),
        ],
    };

    public static SlotsPaysCombinations Pays => new()
    {
        Items = [Row(Diamond1, 10, 100), Row(Diamond3, 20, 200), Row(Basket, 30, 300), Row(Bag, 50, 500), Row(Chest, 100, 1000), Row(Mountain, 250, 2500)],
    };

    private static byte[] Strip(params SlotMachineItems[] symbols) => [.. symbols.Select(symbol => (byte)symbol)];

    private static SlotsPaysCombination Row(SlotMachineItems symbol, int two, int three) => new()
    {
        ItemByte = (byte)symbol,
        Values = [new() { MatchByte = 2, Value = two }, new() { MatchByte = 3, Value = three }],
    };
}
