using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Gives memory back to the system after much of it was used for a while.</summary>
/// <remarks>By itself that would come late: pictures look small from here, because their pixels lie elsewhere.</remarks>
public static partial class Memory
{
    // Names of the system's library.
    private const int OwnBlockFrom = -3, MostFree = -1, MostStores = -8, NotNeeded = 4;

    // What a program of pictures needs: larger blocks go back as soon as they are free, and few threads have a store of their own. Else
    // what is free can be more than the whole program needs. But a store that gives back every little bit asks for it again at once, page by page.
    private const int LargeBlock = 1_000_000, Free = 16_000_000, Stores = 4;

    /// <summary>Lets the program keep little that it doesn't use; before anything is painted.</summary>
    public static void KeepLittle()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = Set(OwnBlockFrom, LargeBlock);
            _ = Set(MostFree, Free);
            _ = Set(MostStores, Stores);
        }
        catch (TypeLoadException)
        {
            // Other libraries than the usual one keep little.
        }
    }

    /// <summary>Frees what nobody uses any more. All threads stand still for some milliseconds, so it belongs where nothing moves.</summary>
    public static void GiveBack()
    {
        // The usual way keeps what is free for later, which after much work can be more than the whole program needs.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        GiveBackPixels();
    }

    /// <summary>Frees only what pictures took that are gone. That takes a moment, so whoever paints many of them does it after each.</summary>
    public static void GiveBackPixels()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            // Here the system's library keeps freed pixels for the next time.
            _ = Trim(0);
        }
        catch (TypeLoadException)
        {
            // Other libraries than the usual one keep little.
        }
    }

    /// <summary>Gives back all whole pages between two addresses, whose content is lost.</summary>
    internal static void Forget(nint from, nint to)
    {
        if (!OperatingSystem.IsLinux()) return;
        int page = Environment.SystemPageSize;
        from = (from + page - 1) / page * page;
        to = to / page * page;
        if (to > from) _ = Advise(from, to - from, NotNeeded);
    }

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nint length, int advice);

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int Set(int name, int value);
}
