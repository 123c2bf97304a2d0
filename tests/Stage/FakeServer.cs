using System.Net;

namespace Twinsight.Tests;

/// <summary>A content server with a few files, which can be slow, broken or away.</summary>
public sealed class FakeServer
{
    private readonly Queue<TaskCompletionSource> _held = [];

    /// <summary>By their addresses, such as "/levels/forest.zip".</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Answers what is no file; nobody, unless a test needs a server that thinks.</summary>
    public HttpMessageInvoker? Beyond { get; set; }

    /// <summary>What was asked for, in order.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Whether requests wait until <see cref="Answer"/>.</summary>
    public bool IsSlow { get; set; }

    /// <summary>Below which files are slow then; by default all are.</summary>
    public string SlowFolder { get; set; } = "/";

    /// <summary>What happens instead of an answer.</summary>
    public Exception? Failure { get; set; }

    /// <summary>Turns the truth into something else: an answer and its content.</summary>
    public Func<HttpResponseMessage, byte[], HttpResponseMessage>? Lie { get; set; }

    public int Waiting => _held.Count;

    public StandInNetwork Network => new(async (message, stop) =>
    {
        string path = message.RequestUri!.AbsolutePath; // HttpRequest always has an address
        Asked.Add(path);
        if (IsSlow && path.StartsWith(SlowFolder, StringComparison.Ordinal))
        {
            var held = new TaskCompletionSource();
            _held.Enqueue(held);
            await held.Task.ConfigureAwait(false);
        }
        if (Failure != null) throw Failure;
        var answer = Files.TryGetValue(path, out var file) ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(file) }
            : Beyond != null ? await Beyond.SendAsync(message, stop).ConfigureAwait(false)
            : new HttpResponseMessage(HttpStatusCode.NotFound);
        return Lie == null ? answer : Lie(answer, await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false));
    });

    /// <summary>Answers the request that waits longest.</summary>
    public void Answer()
    {
        // Without a context everything that waits for the answer runs within this call, and no thread is ahead of the stepped clock.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        _held.Dequeue().SetResult();
        SynchronizationContext.SetSynchronizationContext(context);
    }
}
