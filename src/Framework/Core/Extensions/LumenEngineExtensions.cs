namespace Quorvane.Extensions;

/// <summary>Calls that wait, run by a component: they end with its node, and the routine that is returned stops them.</summary>
public static class LumenEngineComponentExt
{
    /// <summary>Calls when so many frames have ended, this one included; at once for none.</summary>
    public static Routine DelayFrames(this Component behaviour, Action? action, int frames) => behaviour.Run(AfterFrames(action, frames));

    private static IEnumerator<Wait> AfterFrames(Action? action, int frames)
    {
        for (int i = 0; i < frames; i++) yield return Wait.EndOfFrame;
        action?.Invoke();
    }
}
