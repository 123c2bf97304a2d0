using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Returns unused memory to the operating system.</summary>
/// <remarks>The garbage collector would do this late: picture objects are small for it, because their pixels lie in native memory.</remarks>
public static partial class ProcessMemory
{
    // Constants of the C library and the kernel.
    private const int MmapThreshold = -3, TrimThreshold = -1, ArenaMax = -8, DontNeed = 4;

    // Frees large blocks at once and limits the number of memory pools (one per thread by default). Otherwise the free memory that the C
    // library keeps can exceed what the program uses. The limits must not be too low: a pool that returns every small block has to request it
    // again page by page.
    private const int LargeBlock = 1_000_000, MaxFreeBytes = 16_000_000, MaxArenas = 4;

    /// <summary>Limits how much unused memory the C library keeps. Call it before anything is drawn.</summary>
    public static void LimitUnused()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = Set(MmapThreshold, LargeBlock);
            _ = Set(TrimThreshold, MaxFreeBytes);
            _ = Set(ArenaMax, MaxArenas);
        }
        catch (TypeLoadException)
        {
            // Another C library than glibc, which keeps little unused memory anyway.
        }
    }

    /// <summary>Frees all unused memory. This stops all threads for some milliseconds, so call it only when nothing moves on the screen.</summary>
    public static void ReleaseUnused()
    {
        // A normal collection keeps freed memory for later use; after heavy work that can be more than the program needs.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        ReleasePictures();
    }

    /// <summary>Frees only the memory of disposed pictures. This is fast enough to call after each picture of a long series.</summary>
    public static void ReleasePictures()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // glibc keeps freed pixels for later use until it is told to trim them.
            _ = Trim(0);
        }
        catch (TypeLoadException)
        {
            // Another C library than glibc, which keeps little unused memory anyway.
        }
    }

    /// <summary>Returns all whole pages between two addresses to the system. Their content is lost.</summary>
    internal static void ReleasePages(nint from, nint to)
    {
        if (!OperatingSystem.IsLinux()) return;
        int page = Environment.SystemPageSize;
        from = (from + page - 1) / page * page;
        to = to / page * page;
        if (to > from) _ = Advise(from, to - from, DontNeed);
    }

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nint length, int advice);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int Set(int name, int value);
}
