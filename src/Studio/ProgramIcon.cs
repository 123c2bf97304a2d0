/*
 * Draws the program's icon from one SVG file and stores it as .ico, .icns and .png. Draw renders
 * each size anew from the SVG, so small icons aren't shrunken large ones. CreateIco and CreateIcns
 * wrap these PNG pictures in the byte layout of their container, which is little-endian for
 * Windows and big-endian for macOS.
 */
using System.Buffers.Binary;
using System.Text;
using Files = Twinsight.Engine.Files;

namespace Twinsight.Studio;

/// <summary>Creates the program's icon in the formats of Windows, macOS and Linux.</summary>
public static class ProgramIcon
{
    public const string Help = """
        icon <folder>                          draw the program's icon for Windows, macOS and Linux
        """;

    private static readonly int[] WindowsSizes = [16, 24, 32, 48, 64, 256];
    /// <summary>
    /// Each four-letter type belongs to a fixed size in pixels, so the two must change together.
    /// </summary>
    private static readonly (string Kind, int Size)[] MacSizes = [("icp4", 16), ("icp5", 32), ("ic07", 128), ("ic08", 256), ("ic09", 512), ("ic10", 1024)];

    public static int Write(string folder)
    {
        Files.Replace(Path.Combine(folder, "Twinsight.ico"), CreateIco());
        Files.Replace(Path.Combine(folder, "Twinsight.icns"), CreateIcns());
        Files.Replace(Path.Combine(folder, "Twinsight.png"), Draw(256));
        return 0;
    }

    /// <summary>
    /// The layout is a head, one entry per picture, and then the pictures in the order of their
    /// entries.
    /// </summary>
    private static byte[] CreateIco()
    {
        const int head = 6, entry = 16;
        byte[][] pictures = [.. WindowsSizes.Select(Draw)];
        var file = new List<byte>();
        // The head holds a reserved 0, type 1 for icons, and the number of pictures.
        Add16(0, 1, pictures.Length);
        // Offsets count from the start of the file. With six sizes the first picture begins at 6 +
        // 16 * 6 = 102.
        int at = head + entry * pictures.Length;
        for (int i = 0; i < pictures.Length; i++)
        {
            // The file format stores a size of 256 as 0.
            file.AddRange([(byte)WindowsSizes[i], (byte)WindowsSizes[i], 0, 0]);
            // One colour plane and 32 bits per pixel.
            Add16(1, 32);
            Add32(pictures[i].Length);
            Add32(at);
            at += pictures[i].Length;
        }
        foreach (byte[] picture in pictures) file.AddRange(picture);
        return [.. file];

        void Add16(params int[] numbers)
        {
            foreach (int number in numbers) file.AddRange([(byte)number, (byte)(number >> 8)]);
        }

        // The low half comes first, so 0x12345 is stored as 45 23 01 00.
        void Add32(int number) => Add16(number & 0xffff, number >> 16);
    }

    private static byte[] CreateIcns()
    {
        const int head = 8;
        var file = new List<byte>();
        foreach (var (kind, size) in MacSizes) Add(kind, Draw(size));
        byte[] pictures = [.. file];
        // The list is used again for the outer block, so its bytes must be copied before this.
        file.Clear();
        Add("icns", pictures);
        return [.. file];

        // A block's length includes its own head of 8 bytes: 100 bytes of content give 108. The
        // whole file is such a block too, with the pictures inside.
        void Add(string kind, byte[] content)
        {
            byte[] length = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(length, head + content.Length);
            file.AddRange([.. Encoding.ASCII.GetBytes(kind), .. length, .. content]);
        }
    }

    private static byte[] Draw(int size)
    {
        using var picture = PicturePackage.Draw(Path.Combine(ArtFolder.IconsFolder, "app-icon.svg"), size);
        using var image = SKImage.FromBitmap(picture);
        using var png = image.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
