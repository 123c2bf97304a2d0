namespace Twinsight.Framework.Platform;

/// <summary>A log file with one line per entry. It is never sent anywhere.</summary>
/// <remarks>A file that is too large is renamed to ".old" and replaces the previous old file. Can be used from any thread.</remarks>
internal sealed class LocalLog
{
    private const long LargestFile = 2_000_000;

    private readonly Lock _lock = new();
    private readonly Clock _clock = App.Current.Clock;
    private readonly string _file;

    public LocalLog(string name) => _file = Path.Combine(App.Current.Files.LogFolder, name + ".log");

    public void Write(string text)
    {
        lock (_lock)
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(_file) ?? "");
                if (new FileInfo(_file) is { Exists: true, Length: > LargestFile }) File.Move(_file, _file + ".old", overwrite: true);
                File.AppendAllText(_file, $"{_clock.UtcNow:yyyy-MM-ddTHH:mm:ssZ} {text}\n");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"Can't write to '{_file}' ({e.Message}). The line was: {text}");
            }
        }
    }
}
