using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Slots;

/// <summary>The symbols on the reels. The tables contain these numbers; 0 is no symbol.</summary>
public enum SlotMachineItems : byte { Diamond1 = 1, Diamond3, Basket, Bag, Chest, Mountain }

/// <summary>The strips of the reels, from left to right.</summary>
[QuorSerializerContainer(containerId: 1, classId: 1, containerVersion: 1)]
public sealed class SlotsSlotMachineSequences
{
    /// <summary>The numbers of the symbols on each reel, in the order in which they appear. After the last one, the strip starts again.</summary>
    [QuorSerializerField(1)]
    public byte[][] Sequences { get; set; } = [];
}

/// <summary>The payouts of all symbols.</summary>
[QuorSerializerContainer(containerId: 2, classId: 2, containerVersion: 1)]
public sealed class SlotsPaysCombinations
{
    [QuorSerializerField(1)]
    public SlotsPaysCombination[] Items { get; set; } = [];
}

/// <summary>The payouts of one symbol.</summary>
[QuorSerializerClass(3)]
public sealed class SlotsPaysCombination
{
    [QuorSerializerField(1)]
    public byte ItemByte { get; set; }

    [QuorSerializerField(2)]
    public SlotsPaysCombinationValue[] Values { get; set; } = [];

    public SlotMachineItems Item => (SlotMachineItems)ItemByte;
}

/// <summary>The points for a number of matching symbols.</summary>
[QuorSerializerClass(4)]
public sealed class SlotsPaysCombinationValue
{
    /// <summary>The number of reels that must show the symbol.</summary>
    [QuorSerializerField(1)]
    public byte MatchByte { get; set; }

    [QuorSerializerField(2)]
    public int Value { get; set; }
}

/// <summary>Serializes and deserializes the tables of the slot machine.</summary>
public static class SlotsSerializer
{
    public static byte[] Serialize(SlotsSlotMachineSequences reels) => GeneratedContainer<SlotsSlotMachineSequences>.SerializeContainer(reels);

    public static byte[] Serialize(SlotsPaysCombinations pays) => GeneratedContainer<SlotsPaysCombinations>.SerializeContainer(pays);

    /// <summary>Deserializes a table. If the bytes are damaged, logs an error and returns false.</summary>
    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out SlotsSlotMachineSequences? reels) =>
        GeneratedContainer<SlotsSlotMachineSequences>.DeserializeContainerSafe(bytes, out reels, out _);

    /// <inheritdoc cref="TryDeserialize(byte[], out SlotsSlotMachineSequences?)"/>
    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out SlotsPaysCombinations? pays) =>
        GeneratedContainer<SlotsPaysCombinations>.DeserializeContainerSafe(bytes, out pays, out _);
}
