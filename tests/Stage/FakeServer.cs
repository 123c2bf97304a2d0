using System.Net;

namespace Twinsight.Tests;

/// <summary>A fake content server that keeps its files in memory. It can be slow, fail or change its answers.</summary>
public sealed class FakeServer
{
    private readonly Queue<TaskCompletionSource> _heldRequests = [];

    /// <summary>The files by path, such as "/levels/forest.zip".</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    /// <summary>Answers requests for paths that are not in <see cref="Files"/>; null answers them with status 404.</summary>
    public HttpMessageInvoker? Fallback { get; set; }

    /// <summary>The requested paths in order.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>Whether requests wait until <see cref="AnswerNext"/> is called.</summary>
    public bool IsSlow { get; set; }

    /// <summary>The folder whose files are slow when <see cref="IsSlow"/> is true; by default all files.</summary>
    public string SlowFolder { get; set; } = "/";

    /// <summary>The exception that every request throws; null for normal answers.</summary>
    public Exception? Failure { get; set; }

    /// <summary>Replaces each answer. It gets the correct answer and its content.</summary>
    public Func<HttpResponseMessage, byte[], HttpResponseMessage>? ChangeAnswer { get; set; }

    public int WaitingCount => _heldRequests.Count;

    public StandInNetwork Network => new(async (message, stop) =>
    {
        string path = message.RequestUri!.AbsolutePath; // HttpRequest always sets an address
        Requests.Add(path);
        if (IsSlow && path.StartsWith(SlowFolder, StringComparison.Ordinal))
        {
            var held = new TaskCompletionSource();
            _heldRequests.Enqueue(held);
            await held.Task.ConfigureAwait(false);
        }
        if (Failure != null) throw Failure;
        var answer = Files.TryGetValue(path, out var file) ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(file) }
            : Fallback != null ? await Fallback.SendAsync(message, stop).ConfigureAwait(false)
            : new HttpResponseMessage(HttpStatusCode.NotFound);
        return ChangeAnswer == null ? answer : ChangeAnswer(answer, await answer.Content.ReadAsByteArrayAsync(stop).ConfigureAwait(false));
    });

    /// <summary>Answers the request that has waited longest.</summary>
    public void AnswerNext()
    {
        // Without a synchronization context, the code that awaits the answer runs inside this call and not on another thread, ahead of the stepped clock.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        _heldRequests.Dequeue().SetResult();
        SynchronizationContext.SetSynchronizationContext(context);
    }
}
