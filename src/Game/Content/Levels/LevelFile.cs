namespace Twinsight.Game;

/// <summary>Reads a level's file beside the game, and tells one that is damaged from one that can't be read just now.</summary>
internal static class LevelFile
{
    private const int MostTries = 5;
    private const double Pause = 0.4;

    /// <exception cref="DamagedLevelException">The file is not what it should be.</exception>
    /// <exception cref="DownloadException">The disk has no room for what is in it, or something keeps the file for longer than a moment.</exception>
    public static async Task<T> Read<T>(string file, Func<T> read)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                return await App.Current.Workers.Ask(read);
            }
            catch (Exception e) when (Files.IsHeld(e))
            {
                if (tries == MostTries)
                {
                    // One of another user never opens, but its folder is the player's: the next time the level is fetched anew.
                    if (e is UnauthorizedAccessException) Files.TryDelete(file);
                    throw new DownloadException(WebRequestErrorType.Held, e.Message);
                }
            }
            catch (Exception e)
            {
                // Whatever the reader objects to.
                throw Files.IsDiskFull(e) ? new DownloadException(WebRequestErrorType.DiskFull, e.Message) : new DamagedLevelException(e.Message, e);
            }
            await App.Current.Clock.Delay(Pause, real: true);
        }
    }
}
