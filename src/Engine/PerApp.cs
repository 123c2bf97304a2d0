namespace Twinsight.Engine;

/// <summary>Holds what everybody reaches through a static property, for as long as the app runs in which it was set.</summary>
/// <remarks>A node or component that was destroyed counts as none.</remarks>
public sealed class PerApp<T> where T : class
{
    private App? _app;

    // What stands in the tree is held by that alone: from here it would keep its whole window in memory after its end.
    private object? _value;

    public T? Value
    {
        get => _app == App.Running && (_value is WeakReference held ? held.Target : _value) is T value
            && value is not (Node { IsDead: true } or Component { IsDead: true }) ? value : null;
        set => (_app, _value) = (App.Running, value is Node or Component ? new WeakReference(value) : value);
    }
}
