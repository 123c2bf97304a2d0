using System.Net;

namespace Twinsight.Tests;

/// <summary>A fake content server that keeps its files in memory. It can be slow, fail or change its answers.</summary>
public sealed class FakeServer
{
    private readonly Queue<TaskCompletionSource> _held = [];

    /// <summary>The files by path, such as "/levels/forest.zip".</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Answers requests for paths that are not in <see cref="Files"/>; null answers them with status 404.</summary>
    public HttpMessageInvoker? Beyond { get; set; }

    /// <summary>The requested paths in order.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Whether requests wait until <see cref="Answer"/> is called.</summary>
    public bool IsSlow { get; set; }

    /// <summary>The folder whose files are slow when <see cref="IsSlow"/> is true; by default all files.</summary>
    public string SlowFolder { get; set; } = "/";

    /// <summary>The exception that every request throws; null for normal answers.</summary>
    public Exception? Failure { get; set; }

    /// <summary>Replaces each answer. It gets the correct answer and its content.</summary>
    public Func<HttpResponseMessage, byte[], HttpResponseMessage>? Lie { get; set; }

    public int Waiting => _held.Count;

    public StandInNetwork Network => new(async (message, stop) =>
    {
        string path = message.RequestUri!.AbsolutePath; // HttpRequest always sets an address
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

    /// <summary>Answers the request that has waited longest.</summary>
    public void Answer()
    {
        // Without a synchronization context, the code that awaits the answer runs inside this call and not on another thread, ahead of the stepped clock.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        _held.Dequeue().SetResult();
        SynchronizationContext.SetSynchronizationContext(context);
    }
}
