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

    /// <summary>Lets a program without a window reach these servers under any address, without sockets.</summary>
    public StandInNetwork AsNetwork() => new(async (message, stop) =>
    {
        var uri = message.RequestUri ?? throw new HttpRequestException("The request has no address.");
        var headers = message.Headers.Concat(message.Content?.Headers ?? Enumerable.Empty<KeyValuePair<string, IEnumerable<string>>>())
            .ToDictionary(header => header.Key, header => string.Join(", ", header.Value), StringComparer.OrdinalIgnoreCase);
        byte[] body = message.Content == null ? [] : await message.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false);
        var answer = Answer(new ServerRequest(message.Method.Method, uri.Authority, Uri.UnescapeDataString(uri.AbsolutePath.TrimStart('/')), headers, body) { Query = uri.Query.TrimStart('?') });

        // In memory, so that the whole answer is there at once and a stepped clock can't overtake it.
        using var content = new MemoryStream();
        using (answer.Body) answer.Body.CopyTo(content);
        var response = new HttpResponseMessage((HttpStatusCode)answer.Status) { Content = new ByteArrayContent(content.ToArray()) };
        foreach (var (name, value) in answer.Headers)
            if (!response.Headers.TryAddWithoutValidation(name, value)) response.Content.Headers.TryAddWithoutValidation(name, value);
        return response;
    });
}
