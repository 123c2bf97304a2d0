using System.Buffers.Binary;

namespace Twinsight.Framework.Core;

/// <summary>Unpacks the blocks of DXT pictures: four by four texels each, as red, green, blue and alpha.</summary>
internal static class DxtDecoder
{
    /// <summary>Unpacks the colours of a block of 8 bytes.</summary>
    /// <param name="withHoles">Blocks whose first colour is not the greater one have a transparent colour.</param>
    public static void Colors(ReadOnlySpan<byte> block, Span<byte> texels, bool withHoles)
    {
        int first = BinaryPrimitives.ReadUInt16LittleEndian(block), second = BinaryPrimitives.ReadUInt16LittleEndian(block[2..]);
        uint choices = BinaryPrimitives.ReadUInt32LittleEndian(block[4..]);
        bool hasHoles = withHoles && first <= second;
        for (int i = 0; i < 16; i++)
        {
            int choice = (int)(choices >> i * 2 & 3);
            var texel = texels.Slice(i * 4, 4);
            if (hasHoles && choice == 3)
            {
                texel.Clear();
                continue;
            }
            texel[0] = Mix(From5(first >> 11), From5(second >> 11), choice, hasHoles);
            texel[1] = Mix(From6(first >> 5 & 63), From6(second >> 5 & 63), choice, hasHoles);
            texel[2] = Mix(From5(first & 31), From5(second & 31), choice, hasHoles);
            texel[3] = 255;
        }
    }

    /// <summary>Unpacks a block of 8 bytes that holds one channel, such as alpha.</summary>
    public static void Channel(ReadOnlySpan<byte> block, Span<byte> texels, int channel)
    {
        ulong bits = BinaryPrimitives.ReadUInt64LittleEndian(block) >> 16;
        int first = block[0], second = block[1];
        for (int i = 0; i < 16; i++)
        {
            int choice = (int)(bits >> i * 3 & 7);
            texels[i * 4 + channel] = (byte)(choice switch
            {
                0 => first,
                1 => second,
                _ when first > second => (first * (8 - choice) + second * (choice - 1)) / 7,
                6 => 0,
                7 => 255,
                _ => (first * (6 - choice) + second * (choice - 1)) / 5,
            });
        }
    }

    private static byte Mix(int first, int second, int choice, bool halfway) => (byte)(choice switch
    {
        0 => first,
        1 => second,
        2 => halfway ? (first + second) / 2 : (2 * first + second) / 3,
        _ => (first + 2 * second) / 3,
    });

    private static int From5(int value) => value << 3 | value >> 2;

    private static int From6(int value) => value << 2 | value >> 4;
}
