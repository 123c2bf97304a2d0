namespace Quorvane.Extensions;

/// <summary>Calls that wait, run by a component: they end with its node, and the routine that is returned stops them.</summary>
public static class LumenEngineComponentExt
{
    private const float Instant = 0.001f;

    // What keeps two boxes apart when one is moved towards the other.
    private const float Gap = 0.0085f;

    /// <summary>Calls after a delay in seconds: about 0 is the next frame, less is at once.</summary>
    public static Routine InvokeAction(this Component behaviour, Action? action, float delay, bool isRealTime = false) =>
        behaviour.Run(After(action, delay, isRealTime, Wait.NextFrame));

    /// <summary>Calls after a delay in seconds: about 0 is the end of this frame, less is at once.</summary>
    public static Routine InvokeAction<T>(this Component behaviour, Action<T>? action, float delay, T arg, bool isRealtime = false) =>
        behaviour.Run(After(() => action?.Invoke(arg), delay, isRealtime, Wait.EndOfFrame));

    public static Routine InvokeAction<T1, T2>(this Component behaviour, Action<T1, T2>? action, T1 arg1, T2 arg2, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2), delay, isRealTime: false, Wait.EndOfFrame));

    public static Routine InvokeAction<T1, T2, T3>(this Component behaviour, Action<T1, T2, T3>? action, T1 arg1, T2 arg2, T3 arg3, float delay) =>
        behaviour.Run(After(() => action?.Invoke(arg1, arg2, arg3), delay, isRealTime: false, Wait.EndOfFrame));

    /// <summary>Calls when so many frames have ended, this one included; at once for none.</summary>
    public static Routine DelayFrames(this Component behaviour, Action? action, int frames) => behaviour.Run(AfterFrames(action, frames));

    public static Routine DelayFrames<T>(this Component behaviour, Action<T>? action, T arg, int frames) =>
        behaviour.Run(AfterFrames(() => action?.Invoke(arg), frames));

    /// <summary>Gets what lies at an address; progress is told once a frame.</summary>
    /// <param name="timeOut">In seconds; 0 for any time.</param>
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

    public static bool ContainsXY(this Box bounds1, Vector2 point) => bounds1.Contains(point);

    /// <summary>Whether two boxes overlap or touch.</summary>
    public static bool IntersectsXY(this Box bounds1, Box bounds2) =>
        bounds1.Left <= bounds2.Right && bounds1.Right >= bounds2.Left && bounds1.Bottom <= bounds2.Top && bounds1.Top >= bounds2.Bottom;

    public static bool IntersectsXY(this Box bounds1, Box bounds2, Vector2 addPosition) =>
        bounds1.IntersectsXY(new Box(bounds2.Min + addPosition, bounds2.Size));

    /// <summary>How far the second box may move right, left, up or down before it meets the first; zero for other directions.</summary>
    public static Vector2 AllowableDistanceXY(this Box bounds1, Box bounds2, Vector2 addPosition, Vector2 direction)
    {
        bool Is(Vector2 other) => Vector2.DistanceSquared(direction, other) < 1e-10f;

        if (Is(Vector2.UnitX) && bounds1.Left <= addPosition.X + bounds2.Right) return new Vector2(bounds1.Left - Gap - bounds2.Right, 0);
        if (Is(-Vector2.UnitX) && bounds1.Right >= addPosition.X + bounds2.Left) return new Vector2(bounds1.Right + Gap - bounds2.Left, 0);
        if (Is(Vector2.UnitY) && bounds1.Bottom <= addPosition.Y + bounds2.Top) return new Vector2(0, bounds1.Bottom - Gap - bounds2.Top);
        if (Is(-Vector2.UnitY) && bounds1.Top >= addPosition.Y + bounds2.Bottom) return new Vector2(0, bounds1.Top + Gap - bounds2.Bottom);
        return Vector2.Zero;
    }

    private static IEnumerator<Wait> After(Action? action, float delay, bool isRealTime, Wait instant)
    {
        if (Math.Abs(delay) < Instant) yield return instant;
        else if (delay > 0) yield return isRealTime ? Wait.RealSeconds(delay) : Wait.Seconds(delay);
        action?.Invoke();
    }

    private static IEnumerator<Wait> AfterFrames(Action? action, int frames)
    {
        for (int i = 0; i < frames; i++) yield return Wait.EndOfFrame;
        action?.Invoke();
    }

    private static IEnumerator<Wait> Get(
        string url, int timeOut, Action<float>? onProgress, Action<string>? onError, Action<HttpRequest>? onComplete)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out _))
        {
            onError?.Invoke($"'{url}' is no address.");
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
            // Whoever stops the routine wants no more of it.
            request.Abort();
        }
        if (request.Answer.Succeeded) onComplete?.Invoke(request);
        else onError?.Invoke(request.Answer.Error);
    }
}
