using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Paints pictures into memory that others no longer need: new memory comes page by page, which takes far longer than painting on it.</summary>
public static class PixelStore
{
    // Smaller blocks are kept by the system's library, and of all others as much as three screens.
    private const int Smallest = 400_000, Most = 20_000_000;

    // A block may be larger by this than what is painted into it.
    private const float Spare = 1.4f;

    private static readonly List<(nint Address, int Bytes)> Free = [];
    private static readonly SKBitmapReleaseDelegate Return = static (address, bytes) => TakeBack(address, (int)bytes);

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
        var (address, bytes) = Take(info.BytesSize);
        pixels.InstallPixels(info, address, info.RowBytes, Return, bytes);
        return pixels;
    }

    private static unsafe (nint Address, int Bytes) Take(int bytes)
    {
        lock (Free)
        {
            int best = -1;
            for (int i = 0; i < Free.Count; i++)
                if (Free[i].Bytes >= bytes && Free[i].Bytes <= bytes * Spare && (best < 0 || Free[i].Bytes < Free[best].Bytes)) best = i;
            if (best >= 0)
            {
                var found = Free[best];
                Free.RemoveAt(best);
                return found;
            }
        }
        var address = NativeMemory.Alloc((nuint)bytes);
        // Who reads new memory before he writes on it, as blending does, lets the system change each page for all threads.
        NativeMemory.Clear(address, (nuint)bytes);
        return ((nint)address, bytes);
    }

    private static unsafe void TakeBack(nint address, int bytes)
    {
        lock (Free)
        {
            Free.Add((address, bytes));
            long all = 0;
            foreach (var block in Free) all += block.Bytes;
            // The oldest go first.
            for (; all > Most; Free.RemoveAt(0))
            {
                all -= Free[0].Bytes;
                NativeMemory.Free((void*)Free[0].Address);
            }
        }
    }
}
