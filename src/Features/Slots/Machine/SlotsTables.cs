using System.Diagnostics.CodeAnalysis;

namespace Twinsight.Slots;

/// <summary>What is to be seen on a reel. Tables hold these numbers; 0 is no symbol.</summary>
public enum SlotMachineItems : byte { Diamond1 = 1, Diamond3, Basket, Bag, Chest, Mountain }

/// <summary>The strips of the reels, from left to right.</summary>
[QuorSerializerContainer(containerId: 1, classId: 1, containerVersion: 1)]
public sealed class SlotsSlotMachineSequences
{
    /// <summary>For each reel the numbers of its symbols, in the order in which they pass; after the last comes the first.</summary>
    [QuorSerializerField(1)]
    public byte[][] Sequences { get; set; } = [];
}

/// <summary>What the symbols pay.</summary>
[QuorSerializerContainer(containerId: 2, classId: 2, containerVersion: 1)]
public sealed class SlotsPaysCombinations
{
    [QuorSerializerField(1)]
    public SlotsPaysCombination[] Items { get; set; } = [];
}

/// <summary>What one symbol pays.</summary>
[QuorSerializerClass(3)]
public sealed class SlotsPaysCombination
{
    [QuorSerializerField(1)]
    public byte ItemByte { get; set; }

    [QuorSerializerField(2)]
    public SlotsPaysCombinationValue[] Values { get; set; } = [];

    public SlotMachineItems Item => (SlotMachineItems)ItemByte;
}

/// <summary>The points for a number of equal symbols.</summary>
[QuorSerializerClass(4)]
public sealed class SlotsPaysCombinationValue
{
    /// <summary>On how many reels the symbol has to be.</summary>
    [QuorSerializerField(1)]
    public byte MatchByte { get; set; }

    [QuorSerializerField(2)]
    public int Value { get; set; }
}

/// <summary>Turns the machine's tables into bytes and back.</summary>
public static class SlotsSerializer
{
    public static byte[] Serialize(SlotsSlotMachineSequences reels) => GeneratedContainer<SlotsSlotMachineSequences>.SerializeContainer(reels);

    public static byte[] Serialize(SlotsPaysCombinations pays) => GeneratedContainer<SlotsPaysCombinations>.SerializeContainer(pays);

    /// <summary>False for damaged bytes, which are reported.</summary>
    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out SlotsSlotMachineSequences? reels) =>
        GeneratedContainer<SlotsSlotMachineSequences>.DeserializeContainerSafe(bytes, out reels, out _);

    /// <inheritdoc cref="TryDeserialize(byte[], out SlotsSlotMachineSequences?)"/>
    public static bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out SlotsPaysCombinations? pays) =>
        GeneratedContainer<SlotsPaysCombinations>.DeserializeContainerSafe(bytes, out pays, out _);
}
