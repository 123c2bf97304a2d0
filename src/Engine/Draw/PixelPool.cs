using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>
/// Paints pictures into memory that is reused. New memory has to be assigned by the system page by page, which takes far longer than painting.
/// </summary>
public static unsafe class PixelPool
{
    // In bytes. Smaller blocks are left to the C library. The store has room for six screens, which is enough for two with everything on them;
    // for a very large window it has room for fewer.
    private const int MinPooledBytes = 100_000, Screens = 6, MaxBytes = 40_000_000;

    // Blocks of at least this size (about a screen) are placed at the end of the store, so that they don't break up the space for small pictures.
    private const int LargeBlockBytes = 2_000_000;

    // The smallest size that a memory page can have, in bytes.
    private const int Page = 4096;

    private static readonly nint Start = (nint)NativeMemory.Alloc(MaxBytes);

    // The used blocks in the order of their addresses.
    private static readonly List<(nint Address, int Bytes)> UsedBlocks = [];

    // The part of the store that may be used, in bytes. Memory that was never written to takes no space.
    private static int _capacity = MaxBytes;

    private static readonly SKBitmapReleaseDelegate Return = static (address, _) => Free(address);

    /// <param name="paint">Paints the picture. The canvas is transparent at first; for an opaque picture it holds random colours.</param>
    public static SKImage Paint(SKImageInfo info, Action<SKCanvas> paint)
    {
        using var pixels = CreateBitmap(info);
        using (var canvas = new SKCanvas(pixels))
        {
            if (info.AlphaType != SKAlphaType.Opaque) canvas.Clear();
            paint(canvas);
        }
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>Creates a bitmap with undefined content, to be painted over.</summary>
    public static SKBitmap CreateBitmap(SKImageInfo info)
    {
        if (info.BytesSize < MinPooledBytes) return new SKBitmap(info);
        var pixels = new SKBitmap();
        pixels.InstallPixels(info, Take(info.BytesSize), info.RowBytes, Return);
        return pixels;
    }

    /// <summary>Sets the size of the store for a window.</summary>
    /// <param name="screen">The size of the window's picture in bytes.</param>
    internal static void SetCapacity(long screen)
    {
        lock (UsedBlocks) _capacity = (int)Math.Min(MaxBytes, Screens * screen);
    }

    /// <summary>Requests all memory of the store from the system in advance, on any thread, so that the first screens don't have to wait for it.</summary>
    internal static void Reserve()
    {
        // With a graphics card, pictures aren't painted in this memory.
        if (!Sampling.HasGraphicsCard) TouchPages(Start, _capacity);
    }

    /// <summary>Returns the unused parts of the store to the system, until they are painted on or <see cref="Reserve"/> is called.</summary>
    internal static void ReleaseUnused()
    {
        lock (UsedBlocks)
        {
            nint from = Start;
            foreach (var (address, bytes) in UsedBlocks)
            {
                ProcessMemory.ReleasePages(from, address);
                from = address + bytes;
            }
            ProcessMemory.ReleasePages(from, Start + MaxBytes);
        }
    }

    private static nint Take(int bytes)
    {
        lock (UsedBlocks)
        {
            if (FindGap(bytes, out int next) is { } address)
            {
                UsedBlocks.Insert(next, (address, bytes));
                return address;
            }
        }
        var more = (nint)NativeMemory.Alloc((nuint)bytes);
        // Write to every page first: reading new memory before writing, as blending does, makes the system map each page a second time, which
        // interrupts all threads.
        TouchPages(more, bytes);
        return more;
    }

    /// <summary>Returns the gap nearest to the start, or to the end for a large block, so that used blocks stay together.</summary>
    /// <param name="next">The index in the list of the block after the gap.</param>
    private static nint? FindGap(int bytes, out int next)
    {
        bool isLarge = bytes >= LargeBlockBytes;
        for (int i = 0; i <= UsedBlocks.Count; i++)
        {
            next = isLarge ? UsedBlocks.Count - i : i;
            nint from = next == 0 ? Start : UsedBlocks[next - 1].Address + UsedBlocks[next - 1].Bytes;
            nint to = next == UsedBlocks.Count ? Start + _capacity : UsedBlocks[next].Address;
            if (to - from >= bytes) return isLarge ? to - bytes : from;
        }
        next = 0;
        return null;
    }

    private static void Free(nint address)
    {
        lock (UsedBlocks)
        {
            int index = UsedBlocks.FindIndex(block => block.Address == address);
            if (index >= 0) UsedBlocks.RemoveAt(index);
            else NativeMemory.Free((void*)address);
        }
    }

    /// <summary>Writes to every page without changing its content. Safe while other threads paint there.</summary>
    private static void TouchPages(nint address, int bytes)
    {
        for (int i = 0; i < bytes; i += Page) Interlocked.Add(ref *(int*)(address + i), 0);
    }
}
