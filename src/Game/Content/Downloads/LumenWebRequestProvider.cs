namespace Twinsight.Game.Providers;

/// <summary>Fetches one file, from a server or from this computer.</summary>
public sealed class LumenWebRequestProvider
{
    /// <param name="timeOut">In seconds.</param>
    /// <param name="onProgress">Hears in every frame how much has come, from 0 to 1.</param>
    public void Download(string url, int timeOut, Action<float>? onProgress, Action<HttpAnswer> onComplete, Action<Exception> onError) => throw new NotImplementedException();
}
