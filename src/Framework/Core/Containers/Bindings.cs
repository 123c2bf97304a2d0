namespace Twinsight.Framework.Core;

/// <summary>The services of one container, each under the type that was named when it was bound.</summary>
internal sealed class Bindings
{
    private readonly Dictionary<Type, object?> _managers = [];

    /// <summary>Binds a service; a second one of the same type is an error, and the first stays.</summary>
    public void Bind<T>(T obj) => _managers.Add(typeof(T), obj);

    /// <summary>The service, or null when none is bound under exactly this type.</summary>
    public T? GetInstance<T>() where T : class => (T?)_managers.GetValueOrDefault(typeof(T));
}
