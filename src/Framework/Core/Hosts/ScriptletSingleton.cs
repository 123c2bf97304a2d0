namespace Twinsight.Framework.Core;

/// <summary>A component that exists only once. A second instance destroys its own node.</summary>
/// <typeparam name="T">The subclass itself.</typeparam>
public abstract class ScriptletSingleton<T> : Component where T : ScriptletSingleton<T>
{
    private static readonly PerApp<T> Existing = new();

    public static bool Exists => Existing.Value != null;

    /// <summary>The only instance, or null when none is loaded.</summary>
    public static T? Instance => Existing.Value ??= App.Current.Find<T>();

    /// <summary>Whether the component survives scene changes.</summary>
    public bool IsDontDestroy { get; init; }

    public void InitSingleton()
    {
        if (Existing.Value is { } other && other != this)
        {
            Node.DestroyNow();
            return;
        }
        Existing.Value = (T)this;
        if (IsDontDestroy) Node.KeepBetweenScenes();
    }

    protected override void OnCreate() => InitSingleton();
}
