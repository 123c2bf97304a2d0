using System.Net;

namespace Twinsight.Servers;

/// <summary>The game's own servers under one address, each below a path of its own.</summary>
/// <remarks>Requests are answered side by side, each on a thread of its own: a service that remembers something locks it.</remarks>
public sealed class ServerHost
{
    // Replaced as a whole, because requests are on their way while services are added.
    private (string Path, Func<ServerRequest, ServerResponse> Answer)[] _services = [];

    /// <summary>Adds a service for everything below a path such as "api/v1".</summary>
    public void Add(string path, Func<ServerRequest, ServerResponse> answer) => _services = [.. _services, (path + "/", answer)];

    /// <summary>Answers a request; a service that fails answers 500 and stays.</summary>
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

    /// <summary>
    /// Answers beside whoever asks, as a server at the other end of a connection would: the
    /// body comes bit by bit, and whoever has enough goes at once.
    /// </summary>
    public async Task<HttpResponseMessage> Send(HttpRequestMessage message, CancellationToken stop)
    {
        var request = await Read(message, stop).ConfigureAwait(false);
        // Painting a level takes seconds. On the shared threads it would hold up the very client that waits for it.
        var answering = Task.Factory.StartNew(() => Answer(request), CancellationToken.None, TaskCreationOptions.LongRunning, TaskScheduler.Default);
        try
        {
            var answer = await answering.WaitAsync(stop).ConfigureAwait(false);
            return Reply(answer, new StreamContent(answer.Body));
        }
        catch (OperationCanceledException)
        {
            // What is being made is finished all the same, for the next who asks.
            _ = answering.ContinueWith(static late => late.Result.Body.Dispose(), TaskScheduler.Default);
            throw;
        }
    }

    /// <summary>
    /// Lets a program without a window reach these servers under any address. The whole
    /// answer is there at once, so that a stepped clock can't overtake it.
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
