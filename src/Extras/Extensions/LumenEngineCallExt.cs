namespace Quorvane.Extensions;

/// <summary>
/// Delayed calls and downloads that run as routines of a component. They end with the component's node, or when the returned routine is stopped.
/// </summary>
public static class LumenEngineCallExt
{
    private const float Instant = 0.001f;

    /// <summary>Calls an action after a delay in seconds. A delay of 0 waits for the next frame; a negative one calls at once.</summary>
    public static Routine InvokeAction(this Component behaviour, Action? action, float delay, bool isRealTime = false) =>
        behaviour.Run(InvokeAfter(action, delay, isRealTime, Wait.NextFrame));

    /// <summary>Calls an action after a delay in seconds. A delay of 0 waits for the end of the current frame; a negative one calls at once.</summary>
    public static Routine InvokeAction<T>(this Component behaviour, Action<T>? action, float delay, T arg, bool isRealtime = false) =>
        behaviour.Run(InvokeAfter(() => action?.Invoke(arg), delay, isRealtime, Wait.EndOfFrame));

    public static Routine InvokeAction<T1, T2>(this Component behaviour, Action<T1, T2>? action, T1 arg1, T2 arg2, float delay) =>
        behaviour.Run(InvokeAfter(() => action?.Invoke(arg1, arg2), delay, isRealTime: false, Wait.EndOfFrame));

    public static Routine InvokeAction<T1, T2, T3>(this Component behaviour, Action<T1, T2, T3>? action, T1 arg1, T2 arg2, T3 arg3, float delay) =>
        behaviour.Run(InvokeAfter(() => action?.Invoke(arg1, arg2, arg3), delay, isRealTime: false, Wait.EndOfFrame));

    public static Routine DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.DelayFrames(() => action?.Invoke(arg), frames);

    /// <summary>Downloads from an address and reports the progress once per frame.</summary>
    /// <param name="timeOut">The time limit in seconds; 0 for no limit.</param>
    public static Routine Download(
        this Component behaviour, string url, int timeOut, Action<float>? onProgress, Action<string>? onError, Action<HttpRequest>? onComplete)
    {
        return behaviour.Run(Get(url, timeOut, onProgress, onError, onComplete));
    }

    public static void Destroy(this Component component) => component.Remove();

    public static void DestroyWithObject(this Component? component)
    {
        if (component.IsAlive()) component.Node.Destroy();
    }

    private static IEnumerator<Wait> InvokeAfter(Action? action, float delay, bool isRealTime, Wait instant)
    {
        if (Math.Abs(delay) < Instant) yield return instant;
        else if (delay > 0) yield return isRealTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action?.Invoke();
    }

    private static IEnumerator<Wait> Get(
        string url, int timeOut, Action<float>? onProgress, Action<string>? onError, Action<HttpRequest>? onComplete)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out _))
        {
            onError?.Invoke($"'{url}' isn't a valid address.");
            yield break;
        }
        var request = new HttpRequest("GET", url) { TimeOut = timeOut };
        request.SetHeader("keep-alive", "timeout=5, max=1000");
        App.Current.Http.Send(request);
        try
        {
            while (request.Answer == null)
            {
                onProgress?.Invoke(request.DownloadProgress);
                yield return Wait.NextFrame;
            }
        }
        finally
        {
            // Cancels the download if the routine is stopped before it has finished.
            request.Abort();
        }
        if (request.Answer.Succeeded) onComplete?.Invoke(request);
        else onError?.Invoke(request.Answer.Error);
    }
}
