using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Twinsight.Desktop;

/// <summary>Keeps one program for each data folder: a later start hands its link to the running one and ends.</summary>
/// <remarks>Both sides of the pipe make sure that the other belongs to the same user.</remarks>
internal sealed class OneProgram : IDisposable
{
    private const int LongestLink = 4096;
    private const PipeOptions Safe = PipeOptions.CurrentUserOnly;

    private readonly CancellationTokenSource _stop = new();
    private readonly NamedPipeServerStream _pipe;

    private OneProgram(NamedPipeServerStream pipe) => _pipe = pipe;

    /// <summary>Claims the folder; null when a running program has it, which was then given the link.</summary>
    public static OneProgram? Claim(string dataFolder, string link)
    {
        var folder = Path.TrimEndingDirectorySeparator(Path.GetFullPath(dataFolder));
        var name = "twinsight-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..16];
        if (TryHandOver(name, link)) return null;
        return new OneProgram(new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Safe | PipeOptions.Asynchronous));
    }

    /// <summary>Calls back, on another thread, with the link of each later start; empty when it had none.</summary>
    public void Listen(Action<string> started) => _ = Task.Run(async () =>
    {
        var buffer = new byte[LongestLink];
        while (!_stop.IsCancellationRequested)
        {
            try
            {
                await _pipe.WaitForConnectionAsync(_stop.Token);
                int length = await _pipe.ReadAtLeastAsync(buffer, buffer.Length, throwOnEndOfStream: false, _stop.Token);
                started(Encoding.UTF8.GetString(buffer, 0, length));
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"Another start of the program could not be heard; its link is lost: {e.Message}");
            }
            if (_pipe.IsConnected) _pipe.Disconnect();
        }
    });

    public void Dispose()
    {
        _stop.Cancel();
        _pipe.Dispose();
    }

    private static bool TryHandOver(string name, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.Out, Safe);
            pipe.Connect(50);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
