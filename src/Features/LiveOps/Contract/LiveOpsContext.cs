namespace Twinsight.LiveOps;

/// <summary>Where the windows of an event, which nobody hands anything, find its services.</summary>
public static class LiveOpsContext
{
    private static readonly PerApp<Dictionary<Type, object>> Bound = new();

    /// <summary>Makes a service known under a type; a second one for it is an error.</summary>
    public static void Bind<T>(T instance) where T : class => (Bound.Value ??= []).Add(typeof(T), instance);

    public static void Unbind<T>() where T : class => Bound.Value?.Remove(typeof(T));

    /// <summary>The service that was bound as that type; null when there is none.</summary>
    public static T? GetInstance<T>() where T : class => (T?)Bound.Value?.GetValueOrDefault(typeof(T));

    /// <summary>The same for whoever can't do without it.</summary>
    public static T Require<T>() where T : class =>
        GetInstance<T>() ?? throw new InvalidOperationException($"The events have no {typeof(T).Name}: they have to be started first.");
}
