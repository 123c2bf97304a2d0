namespace Twinsight.Framework.Core;

/// <summary>The service container of one scene. Place it on the scene's root node or on one of the root's children.</summary>
public abstract class SceneContext : Component
{
    private readonly Bindings _managers = new();

    public bool IsInitialized { get; private set; }

    /// <summary>Binds a service for as long as the scene exists. Throws if the type is already bound.</summary>
    public void Bind<T>(T obj) => _managers.Bind(obj);

    /// <summary>Returns the scene's own service of this type, or null.</summary>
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

    /// <summary>Binds the scene's services. If it throws, the program quits with the reason.</summary>
    protected abstract void InitContainer();

    internal List<string> TypesOf<T>() => _managers.TypesOf<T>();

    protected override void OnCreate() => ProjectContext.Instance.UpdateSceneContext();

    /// <remarks>Subclasses clean up first and call this base method last.</remarks>
    protected override void OnDestroy()
    {
        if (ProjectContext.IsProjectContext) ProjectContext.Instance.DestroySceneContext(this);
    }
}
