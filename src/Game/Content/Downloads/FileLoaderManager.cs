namespace Twinsight.Game;

/// <summary>Carries out downloads, and stores what is to be kept before anybody hears of it.</summary>
public sealed class FileLoaderManager(Providers.LumenWebRequestProvider provider, FileSaverManager saver)
{
    /// <summary>How many more downloads the queue may begin; below 0 while forced ones run.</summary>
    public int Available => throw new NotImplementedException();

    /// <param name="save">Decides whether the file is kept; null for no.</param>
    /// <param name="timeOut">In seconds.</param>
    public void Download(string url, Uid uid, Func<Uid, HttpAnswer, bool>? save,
        Action<Uid, float>? onProgress, Action<Uid, HttpAnswer>? onDownload, Action<Uid, Exception>? onError, int timeOut) => throw new NotImplementedException();
}
