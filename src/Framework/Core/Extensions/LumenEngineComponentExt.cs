namespace Quorvane.Extensions;

/// <summary>Runs delayed actions on a component. They end when the component's node is destroyed or the returned routine is stopped.</summary>
public static class LumenEngineComponentExt
{
    /// <summary>Calls the action after the given number of frames, counting the current one; at once for 0.</summary>
    public static Routine DelayFrames(this Component behaviour, Action? action, int frames) => behaviour.Run(AfterFrames(action, frames));

    private static IEnumerator<Wait> AfterFrames(Action? action, int frames)
    {
        for (int i = 0; i < frames; i++) yield return Wait.EndOfFrame;
        action?.Invoke();
    }
}
