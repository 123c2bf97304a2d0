namespace Twinsight.Engine;

/// <summary>Raises events whose listeners know nothing of each other: one that fails is logged and silences nobody.</summary>
public static class Listeners
{
    /// <param name="source">Who raises the event, for the log.</param>
    /// <param name="call">Calls the listener that it is given.</param>
    public static void Tell<T>(T? listeners, object source, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                Log.Error($"{listener.Method.DeclaringType?.Name}.{listener.Method.Name} failed when '{source}' called it; the other listeners go on.", e);
            }
        }
    }
}
