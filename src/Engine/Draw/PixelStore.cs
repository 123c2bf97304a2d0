using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Paints pictures into memory that is kept for them: new memory comes page by page, which takes far longer than painting on it.</summary>
public static unsafe class PixelStore
{
    // Smaller blocks are kept by the system's library. For all others there is as much as for six screens, which two with all that lies on them need:
    // of a very large window fewer.
    private const int Smallest = 100_000, Screens = 6, Most = 40_000_000;

    // What is as large as a screen lies at the end. Between small pictures, which come and go, there would be no gap for the next one.
    private const int Large = 2_000_000;

    // The smallest part of memory that the system gives.
    private const int Page = 4096;

    private static readonly nint Start = (nint)NativeMemory.Alloc(Most);

    // What is taken, from the first to the last.
    private static readonly List<(nint Address, int Bytes)> Taken = [];

    // How much of it is used. What nobody has written on takes no memory.
    private static int _room = Most;

    private static readonly SKBitmapReleaseDelegate Return = static (address, _) => TakeBack(address);

    /// <param name="paint">On a canvas that is transparent, or has any colours if the picture is opaque.</param>
    public static SKImage Paint(SKImageInfo info, Action<SKCanvas> paint)
    {
        using var pixels = Make(info);
        using (var canvas = new SKCanvas(pixels))
        {
            if (info.AlphaType != SKAlphaType.Opaque) canvas.Clear();
            paint(canvas);
        }
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>Pixels of any colours, to be painted over.</summary>
    public static SKBitmap Make(SKImageInfo info)
    {
        if (info.BytesSize < Smallest) return new SKBitmap(info);
        var pixels = new SKBitmap();
        pixels.InstallPixels(info, Take(info.BytesSize), info.RowBytes, Return);
        return pixels;
    }

    /// <summary>Leaves as much room as a window needs.</summary>
    /// <param name="screen">The bytes of its picture.</param>
    internal static void FitTo(long screen)
    {
        lock (Taken) _room = (int)Math.Min(Most, Screens * screen);
    }

    /// <summary>Lets the system give all of the memory, on any thread: else the first screens would wait for it.</summary>
    internal static void GetReady()
    {
        // A graphics card paints elsewhere.
        if (!Sampling.HasCard) Touch(Start, _room);
    }

    /// <summary>Gives the system what no picture lies on, until somebody paints there or <see cref="GetReady"/> takes it back.</summary>
    internal static void GiveBack()
    {
        lock (Taken)
        {
            nint from = Start;
            foreach (var (address, bytes) in Taken)
            {
                Memory.Forget(from, address);
                from = address + bytes;
            }
            Memory.Forget(from, Start + Most);
        }
    }

    private static nint Take(int bytes)
    {
        lock (Taken)
        {
            if (FindGap(bytes, out int next) is { } address)
            {
                Taken.Insert(next, (address, bytes));
                return address;
            }
        }
        var more = (nint)NativeMemory.Alloc((nuint)bytes);
        // Who reads new memory before he writes on it, as blending does, lets the system change each page for all threads.
        Touch(more, bytes);
        return more;
    }

    /// <summary>Finds the gap nearest to the beginning, or to the end for something large. So what is taken stays together.</summary>
    /// <param name="next">The place in the list of who comes after it.</param>
    private static nint? FindGap(int bytes, out int next)
    {
        bool isLarge = bytes >= Large;
        for (int i = 0; i <= Taken.Count; i++)
        {
            next = isLarge ? Taken.Count - i : i;
            nint from = next == 0 ? Start : Taken[next - 1].Address + Taken[next - 1].Bytes;
            nint to = next == Taken.Count ? Start + _room : Taken[next].Address;
            if (to - from >= bytes) return isLarge ? to - bytes : from;
        }
        next = 0;
        return null;
    }

    private static void TakeBack(nint address)
    {
        lock (Taken)
        {
            int index = Taken.FindIndex(block => block.Address == address);
            if (index >= 0) Taken.RemoveAt(index);
            else NativeMemory.Free((void*)address);
        }
    }

    /// <summary>Writes on each page without changing anything, whoever paints there meanwhile.</summary>
    private static void Touch(nint address, int bytes)
    {
        for (int i = 0; i < bytes; i += Page) Interlocked.Add(ref *(int*)(address + i), 0);
    }
}
