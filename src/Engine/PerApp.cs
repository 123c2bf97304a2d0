namespace Twinsight.Engine;

/// <summary>Holds what everybody reaches through a static property, for as long as the app runs in which it was set.</summary>
/// <remarks>A node or component that was destroyed counts as none.</remarks>
public sealed class PerApp<T> where T : class
{
    private App? _app;
    private T? _value;

    public T? Value
    {
        get => _app == App.Running && _value is not (Node { IsDead: true } or Component { IsDead: true }) ? _value : null;
        set => (_app, _value) = (App.Running, value);
    }
}
