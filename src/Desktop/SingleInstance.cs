using System.Buffers.Binary;
using System.IO.Hashing;
using System.IO.Pipes;
using System.Net.Sockets;
using System.Text;

namespace Twinsight.Desktop;

/// <summary>Allows one running program for each data folder. A second start passes its link to the running program, or waits if that is closing.</summary>
/// <remarks>
/// The first program locks a file in the folder; the system releases the lock even if the program is killed. The link is sent through a pipe,
/// where both sides check that the other belongs to the same user.
/// </remarks>
internal sealed class SingleInstance : IDisposable
{
    /// <summary>The name of the first file in a data folder. Its presence marks the folder as one of this program.</summary>
    internal const string LockName = "lock";

    private const PipeOptions Safe = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    private readonly CancellationTokenSource _stop = new();
    private readonly FileStream _lock;
    private readonly string _name;
    private Task _listening = Task.CompletedTask;

    private SingleInstance(FileStream held, string name) => (_lock, _name) = (held, name);

    /// <summary>Locks the folder. Returns null when a running program uses it and has accepted the link.</summary>
    public static async Task<SingleInstance?> Claim(string dataFolder, string link)
    {
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(dataFolder));
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(30));
        while (!timeout.IsCancellationRequested)
        {
            if (TryLock(folder) is { } held) return new SingleInstance(held, PipeOf(folder));
            // A closing program doesn't accept the link, and a starting one accepts it slightly later, so retry.
            if (await TrySendLink(PipeOf(folder), link, timeout.Token)) return null;
        }
        throw new IOException($"Another Twinsight uses '{folder}' and does not answer. End it, then start again.");
    }

    /// <summary>Calls a function on another thread for each later start, with its link or an empty text.</summary>
    /// <param name="take">Handles the link. Returns whether this program keeps running, so that the new one can end.</param>
    public void Listen(Func<string, Task<bool>> take) => _listening = Task.Run(async () =>
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(_name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, Safe);
            while (true)
            {
                await pipe.WaitForConnectionAsync(_stop.Token);
                await HandleConnection(pipe, take);
                pipe.Disconnect();
            }
        }
        catch (OperationCanceledException)
        {
            // The program is ending.
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or SocketException)
        {
            // Another user may have a file at the path of the pipe.
            Log.Warn($"Later starts of the program can't contact this one; they will ask the player to end it first. ({e.Message})");
        }
    });

    public void Dispose()
    {
        _stop.Cancel();
        _listening.Wait();
        _lock.Dispose();
    }

    /// <summary>
    /// Returns the name of the pipe for a folder. It is the same for all paths to the folder, and doesn't depend on the folder for temporary
    /// files.
    /// </summary>
    private static string PipeOf(string folder)
    {
        string name = "twinsight-" + Convert.ToHexStringLower(XxHash64.Hash(Encoding.UTF8.GetBytes(ResolveLinks(folder))));
        return OperatingSystem.IsWindows() ? name : "/tmp/" + name;
    }

    private static string ResolveLinks(string folder) =>
        Path.GetDirectoryName(folder) is not { } parent ? folder
        : Directory.ResolveLinkTarget(folder, returnFinalTarget: true) is { } target ? ResolveLinks(target.FullName)
        : Path.Combine(ResolveLinks(parent), Path.GetFileName(folder));

    private static FileStream? TryLock(string folder)
    {
        const int windows = unchecked((int)0x80070020), linux = 11, mac = 35;
        try
        {
            Directory.CreateDirectory(folder);
            var held = new FileStream(Path.Combine(folder, LockName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            try
            {
                // If the program was first started as administrator, the files inside may belong to the administrator although the folder
                // doesn't. So test them too.
                string inside = Path.Combine(folder, "data");
                Directory.CreateDirectory(inside);
                File.Create(Path.Combine(inside, "lock"), 1, FileOptions.DeleteOnClose).Dispose();
                return held;
            }
            catch
            {
                held.Dispose();
                throw;
            }
        }
        catch (IOException e) when (e.HResult is windows or linux or mac)
        {
            return null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"It can't write in '{folder}', where it keeps your progress. Allow it to, or choose another folder with --data. ({e.Message})", e);
        }
    }

    /// <summary>Sends the link to the running program. Returns false when it wasn't accepted.</summary>
    internal static async Task<bool> TrySendLink(string name, string link, CancellationToken stop)
    {
        try
        {
            await using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, Safe);
            await pipe.ConnectAsync(TimeSpan.FromMilliseconds(50), stop);
            WindowFront.AllowRunningProgram();
            var text = Encoding.UTF8.GetBytes(link);
            var message = new byte[2 + text.Length];
            BinaryPrimitives.WriteUInt16LittleEndian(message, checked((ushort)text.Length));
            text.CopyTo(message, 2);
            await pipe.WriteAsync(message, stop);
            if (await pipe.ReadAsync(message.AsMemory(0, 1), stop) == 1) return true;
            await Task.Delay(50, stop);
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException or SocketException or OperationCanceledException)
        {
            // No program accepts links now, or another user has a file at the path of the pipe.
        }
        return false;
    }

    private async Task HandleConnection(NamedPipeServerStream pipe, Func<string, Task<bool>> take)
    {
        try
        {
            var length = new byte[2];
            await pipe.ReadExactlyAsync(length, _stop.Token);
            var text = new byte[BinaryPrimitives.ReadUInt16LittleEndian(length)];
            await pipe.ReadExactlyAsync(text, _stop.Token);
            if (!await take(Encoding.UTF8.GetString(text))) return;
            await pipe.WriteAsync(new byte[1], _stop.Token);
            // Wait until the other side closes the connection, because it may not have read the answer yet.
            await pipe.ReadAtLeastAsync(length, 1, throwOnEndOfStream: false, _stop.Token);
        }
        catch (IOException e)
        {
            Log.Warn($"The connection to another start of the program failed, and its link is lost: {e.Message}");
        }
    }
}
