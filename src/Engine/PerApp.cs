namespace Twinsight.Engine;

/// <summary>Holds the value of a static property for the running app. For another app the value is null again.</summary>
/// <remarks>A destroyed node or component counts as null.</remarks>
public sealed class PerApp<T> where T : class
{
    private App? _app;

    // Nodes and components are held by weak references: a normal one would keep a closed window's whole tree in memory.
    private object? _value;

    public T? Value
    {
        get => _app == App.Running && (_value is WeakReference held ? held.Target : _value) is T value
            && value is not (Node { IsDestroyed: true } or Component { IsDestroyed: true }) ? value : null;
        set => (_app, _value) = (App.Running, value is Node or Component ? new WeakReference(value) : value);
    }
}
