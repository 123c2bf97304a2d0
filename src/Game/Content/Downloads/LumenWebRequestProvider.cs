namespace Twinsight.Game.Providers;

/// <summary>Downloads a file from a server, or reads one from this computer.</summary>
public sealed class LumenWebRequestProvider
{
    // Five times the size of the largest picture. A faulty server may send endless data, and several downloads run at the same time.
    private const int MaxBytes = 16_000_000;

    /// <summary>Calls either <paramref name="onComplete"/> or <paramref name="onError"/> in a later frame.</summary>
    /// <param name="timeOut">The timeout in seconds.</param>
    /// <param name="onProgress">Called in every frame with the progress from 0 to 1.</param>
    public void Download(string url, int timeOut, Action<float>? onProgress, Action<HttpAnswer> onComplete, Action<Exception> onError)
    {
        HttpRequest request;
        try
        {
            var address = new Uri(url, UriKind.Absolute);
            // The pictures of a level are local files, and the game needs them in the order of the level's layout.
            request = new HttpRequest("GET", url) { TimeOut = timeOut, IsDeliveredInOrder = address.IsFile, MaxBytes = MaxBytes };
        }
        catch (UriFormatException e)
        {
            App.Current.MainThread.Post(() => onError(new DownloadException(WebRequestErrorType.Other, $"'{url}' isn't a valid address: {e.Message}")));
            return;
        }
        request.SetHeader("keep-alive", "timeout=5, max=1000");
        App.Current.Http.Send(request, answer =>
        {
            if (!answer.Succeeded) onError(new DownloadException(GetErrorType(answer), answer.Error));
            else if (answer.Body.Length == 0) onError(new DownloadException(WebRequestErrorType.Other, "downloaded data is null or empty"));
            else onComplete(answer);
        });
        if (onProgress != null) App.Current.Routines.Run(ReportProgress(request, onProgress));
    }

    private static WebRequestErrorType GetErrorType(HttpAnswer answer) => answer.Failure switch
    {
        HttpFailure.Status when answer.Status == 404 => WebRequestErrorType.FileNotFound,
        HttpFailure.NoSuchFile => WebRequestErrorType.FileNotFound,
        HttpFailure.UnknownHost => WebRequestErrorType.CannotResolveDestinationHost,
        HttpFailure.TimedOut => WebRequestErrorType.TimeoutError,
        HttpFailure.Connection => WebRequestErrorType.NoInternet,
        _ => WebRequestErrorType.Other,
    };

    private static IEnumerator<Wait> ReportProgress(HttpRequest request, Action<float> onProgress)
    {
        while (true)
        {
            yield return Wait.NextFrame;
            if (request.Answer != null) yield break;
            onProgress(request.DownloadProgress);
        }
    }
}
