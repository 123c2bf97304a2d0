namespace Twinsight.Framework.Core;

/// <summary>Holds the services that live as long as their scene. It belongs on the scene's root or on one of its top nodes.</summary>
public abstract class SceneContext : Component
{
    private readonly Bindings _managers = new();

    public bool IsInitialized { get; private set; }

    /// <summary>Binds a service for the life of the scene; a second one of the same type is an error.</summary>
    public void Bind<T>(T obj) => _managers.Bind(obj);

    /// <summary>The scene's own service of that type, or null.</summary>
    public T? GetInstance<T>() where T : class
    {
        Initialize();
        return _managers.GetInstance<T>();
    }

    public void Initialize()
    {
        if (IsInitialized) return;
        IsInitialized = true;
        Bindings.Install(this, InitContainer);
    }

    /// <summary>Binds the scene's services; a failure ends the program with its reason.</summary>
    protected abstract void InitContainer();

    internal List<string> TypesOf<T>() => _managers.TypesOf<T>();

    protected override void OnCreate() => ProjectContext.Instance.UpdateSceneContext();

    /// <remarks>A subclass cleans up first and calls this last.</remarks>
    protected override void OnDestroy()
    {
        if (ProjectContext.IsProjectContext) ProjectContext.Instance.DestroySceneContext(this);
    }
}
