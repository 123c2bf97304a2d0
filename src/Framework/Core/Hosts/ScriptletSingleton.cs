using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>A component of which there is one; a second one destroys its own node.</summary>
/// <typeparam name="T">The subclass itself.</typeparam>
public abstract class ScriptletSingleton<T> : Component where T : ScriptletSingleton<T>
{
    private static T? _instance;

    public static bool Exists => _instance.IsAlive();

    /// <summary>The one component, or null when none is loaded.</summary>
    public static T? Instance
    {
        get
        {
            if (!_instance.IsAlive()) _instance = App.Current.Find<T>();
            return _instance;
        }
    }

    /// <summary>Whether it survives scene changes.</summary>
    public bool IsDontDestroy { get; init; }

    public void InitSingleton()
    {
        if (_instance.IsAlive() && _instance != this)
        {
            Node.DestroyNow();
            return;
        }
        _instance = (T)this;
        if (IsDontDestroy) Node.KeepForever();
    }

    protected override void OnCreate() => InitSingleton();
}
