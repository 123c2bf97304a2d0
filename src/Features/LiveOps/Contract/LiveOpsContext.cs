namespace Twinsight.LiveOps;

/// <summary>Provides services to the windows of live events, which are created without arguments.</summary>
public static class LiveOpsContext
{
    private static readonly PerApp<Dictionary<Type, object>> Bound = new();

    /// <summary>Registers a service under a type. Each type can be registered only once.</summary>
    public static void Bind<T>(T instance) where T : class => (Bound.Value ??= []).Add(typeof(T), instance);

    public static void Unbind<T>() where T : class => Bound.Value?.Remove(typeof(T));

    /// <summary>Returns the service registered under a type; null when there is none.</summary>
    public static T? GetInstance<T>() where T : class => (T?)Bound.Value?.GetValueOrDefault(typeof(T));

    /// <summary>Returns the service registered under a type; throws when there is none.</summary>
    public static T Require<T>() where T : class =>
        GetInstance<T>() ?? throw new InvalidOperationException($"The events have no {typeof(T).Name} yet: start them first.");
}
