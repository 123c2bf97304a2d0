namespace Twinsight;

/// <summary>Calls after some game seconds, run by a component.</summary>
public static class ScriptletExt
{
    public static Routine Invoke(this Component component, Action? action, float time) => component.Run(After(time, action));

    public static Routine Invoke<T>(this Component component, Action<T>? action, float time, T arg) =>
        component.Run(After(time, () => action?.Invoke(arg)));

    private static IEnumerator<Wait> After(float time, Action? action)
    {
        yield return Wait.Seconds(time);
        action?.Invoke();
    }
}
