namespace Twinsight.Engine;

/// <summary>Holds what everybody reaches through a static property, for as long as the app runs in which it was set.</summary>
public sealed class PerApp<T> where T : class
{
    private App? _app;
    private T? _value;

    public T? Value
    {
        get => _app == App.Running ? _value : null;
        set => (_app, _value) = (App.Running, value);
    }
}
