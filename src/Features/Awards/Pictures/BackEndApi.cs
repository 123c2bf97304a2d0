using System.Text.Json;

namespace Twinsight.Awards;

/// <summary>Sends requests to the awards server.</summary>
internal sealed class BackEndApi(AwardsManagerSettings settings, IJsonProvider jsonProvider)
{
    /// <summary>Requests a JSON record, then calls exactly one of the two callbacks.</summary>
    public void RequestConfig<T>(string url, Action<IFallbackData> onError, Action<T> onComplete) => Get(url, settings.ConfigsTimeOut, (answer, seconds) =>
    {
        if (!answer.Succeeded)
        {
            onError(new AwardsConfigFallbackData { Message = answer.Error, Url = url, ServerCode = answer.Status, Time1s = seconds });
            return;
        }
        T record;
        try
        {
            record = jsonProvider.FromJson<T>(System.Text.Encoding.UTF8.GetString(answer.Body)) ?? throw new JsonException("The answer is empty.");
        }
        catch (JsonException e)
        {
            onError(new AwardsParseConfigFallback(e));
            return;
        }
        onComplete(record);
    });

    /// <summary>Downloads a file.</summary>
    public void RequestResource(string url, Action<HttpAnswer, int> done) => Get(url, settings.ContentsTimeOut, done);

    private static void Get(string url, int timeOut, Action<HttpAnswer, int> done)
    {
        double start = App.Current.Clock.RealNow;
        ServerRequests.Send(url, timeOut, [ServerRequests.CreateKeepAliveHeader(timeOut)], answer =>
        {
            EDebug.LogD(AwardsManager.LogTag, $"[back end] {url}: {(answer.Succeeded ? $"{answer.Body.Length} bytes" : answer.Error)}");
            done(answer, (int)(App.Current.Clock.RealNow - start));
        });
    }
}

/// <summary>The error when the awards server did not return packages or download servers.</summary>
internal sealed class AwardsConfigFallbackData : ServerFallbackData
{
    public override int Code => 11002;
}

/// <summary>The error when an answer of the awards server can't be parsed.</summary>
internal sealed class AwardsParseConfigFallback(Exception exception) : ExceptionFallbackData(exception)
{
    public override int Code => 11003;
}

/// <summary>The error when a package of pictures could not be downloaded or stored.</summary>
internal sealed class AwardsPackageFallbackData : ServerFallbackData
{
    public override int Code => 11001;

    /// <summary>The package's number.</summary>
    public int Id { get; init; }
}
