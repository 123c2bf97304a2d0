namespace Twinsight.Engine;

/// <summary>Raises events so that an exception in one listener is logged and doesn't stop the others.</summary>
public static class Listeners
{
    /// <param name="source">The object that raises the event, for the log.</param>
    /// <param name="call">Calls the listener that is passed in.</param>
    public static void Notify<T>(T? listeners, object source, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                Log.Error($"{listener.Method.DeclaringType?.Name}.{listener.Method.Name} failed when '{source}' called it; the other listeners are still called.", e);
            }
        }
    }
}
