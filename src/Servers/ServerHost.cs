using System.Net;

namespace Twinsight.Servers;

/// <summary>Combines the game's own servers under one address, each with its own path.</summary>
/// <remarks>Requests are handled at the same time on different threads, so services must lock their data.</remarks>
public sealed class ServerHost
{
    // Replaced as a whole, because requests may be running while services are added.
    private (string Path, Func<ServerRequest, ServerResponse> Answer)[] _services = [];

    /// <summary>Adds a service for all requests below a path such as "api/v1".</summary>
    public void Add(string path, Func<ServerRequest, ServerResponse> answer) => _services = [.. _services, (path + "/", answer)];

    /// <summary>Handles a request. Returns 500 when the service throws an exception.</summary>
    public ServerResponse Answer(ServerRequest request)
    {
        try
        {
            foreach (var (path, answer) in _services)
            {
                if (request.Path.StartsWith(path, StringComparison.Ordinal)) return answer(request with { Path = request.Path[path.Length..] });
            }

            return ServerResponse.NotFound;
        }
        catch (Exception e)
        {
            Log.Error($"The game's own server failed at '{request.Path}'.", e);
            return new ServerResponse(500, Stream.Null);
        }
    }

    /// <summary>Handles a request in the background, like a server on a network: the client reads the body as a stream and can cancel at any time.</summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage message, CancellationToken stop)
    {
        var request = await Read(message, stop).ConfigureAwait(false);
        // Use a separate thread, because painting a level takes seconds and would block the thread pool that the client needs too.
        var answering = Task.Factory.StartNew(() => Answer(request), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        try
        {
            var answer = await answering.WaitAsync(stop).ConfigureAwait(false);
            return Reply(answer, new StreamContent(answer.Body));
        }
        catch (OperationCanceledException)
        {
            // The request is still completed, so that its result is ready for the next client.
            _ = answering.ContinueWith(static late => late.Result.Body.Dispose(), TaskScheduler.Default);
            throw;
        }
    }

    /// <summary>
    /// Creates a network that sends all requests to these servers, for programs without a window. Answers are complete at once, because a
    /// stepped clock doesn't wait for them.
    /// </summary>
    public StandInNetwork AsNetwork() => new(async (message, stop) =>
    {
        var answer = Answer(await Read(message, stop).ConfigureAwait(false));
        using var content = new MemoryStream();
        using (answer.Body) answer.Body.CopyTo(content);
        return Reply(answer, new ByteArrayContent(content.ToArray()));
    });

    private static async Task<ServerRequest> Read(HttpRequestMessage message, CancellationToken stop)
    {
        var uri = message.RequestUri ?? throw new HttpRequestException("The request has no address.");
        var headers = message.Headers.Concat(message.Content?.Headers ?? Enumerable.Empty<KeyValuePair<string, IEnumerable<string>>>())
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        byte[] body = message.Content == null ? [] : await message.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
        return new ServerRequest(message.Method.Method, uri.Authority, Uri.UnescapeDataString(uri.AbsolutePath.TrimStart('/')), headers,
            body) { Query = uri.Query.TrimStart('?') };
    }

    private static HttpResponseMessage Reply(ServerResponse answer, HttpContent content)
    {
        var response = new HttpResponseMessage((HttpStatusCode)answer.Status) { Content = content };
        foreach (var (name, value) in answer.Headers)
            if (!response.Headers.TryAddWithoutValidation(name, value)) response.Content.Headers.TryAddWithoutValidation(name, value);
        return response;
    }
}
