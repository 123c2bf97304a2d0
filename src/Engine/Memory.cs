using System.Runtime.InteropServices;

namespace Twinsight.Engine;

/// <summary>Gives memory back to the system after much of it was used for a while.</summary>
/// <remarks>By itself that would come late: pictures look small from here, because their pixels lie elsewhere.</remarks>
public static partial class Memory
{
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

    [LibraryImport("libc.so.6", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
