namespace Twinsight.Game;

/// <summary>Reads a level's file on a background thread. Retries if the file is locked, and throws a separate exception for damaged files.</summary>
internal static class LevelFile
{
    private const int MaxTries = 5;
    private const double Pause = 0.4;

    /// <exception cref="DamagedLevelException">The file is damaged.</exception>
    /// <exception cref="DownloadException">The disk is full, or the file stays locked after several attempts.</exception>
    public static async Task<T> Read<T>(string file, Func<T> read)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return await App.Current.Workers.RunAsync(read);
            }
            catch (Exception e) when (Files.IsBlocked(e))
            {
                if (tries == MaxTries)
                {
                    // A file owned by another user never opens. Delete it, which the player's own folder allows, so that the level is downloaded again.
                    if (e is UnauthorizedAccessException) Files.TryDelete(file);
                    throw new DownloadException(WebRequestErrorType.Held, e.Message);
                }
            }
            catch (Exception e)
            {
                // A damaged file can cause any kind of exception.
                throw Files.IsDiskFull(e) ? new DownloadException(WebRequestErrorType.DiskFull, e.Message) : new DamagedLevelException(e.Message, e);
            }
            await App.Current.Clock.Delay(Pause, real: true);
        }
    }
}
