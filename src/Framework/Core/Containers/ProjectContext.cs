namespace Twinsight.Framework.Core;

/// <summary>Holds the services that live as long as the program, and finds those of the current scene.</summary>
/// <remarks>
/// Code anywhere asks <see cref="GetInstance{T}"/>: the <see cref="SceneContext"/> answers first, then this container.
/// The program has one, whose subclass creates the services and binds them. When nobody made it, the resource named
/// "ProjectContext" is built.
/// </remarks>
public abstract class ProjectContext : Component
{
    private static readonly PerApp<ProjectContext> Existing = new();

    private readonly Bindings _managers = new();
    private SceneContext? _sceneContext;

    /// <summary>Raised whenever a scene's container was found, also when it was known before.</summary>
    public event Action? SceneContextInitialized;

    public event Action? ProjectContextInitialized;

    /// <summary>Whether the container exists; asking does not create it.</summary>
    public static bool IsProjectContext => Existing.Value != null;

    public static ProjectContext Instance => Existing.Value ??= App.Current.Find<ProjectContext>() ?? Create();

    public bool IsInited { get; private set; }

    /// <summary>The scene's service of that type, else the program's, else null.</summary>
    public static T? GetInstance<T>() where T : class
    {
        var project = Instance;
        project.Init();
        return (project._sceneContext.IsAlive() ? project._sceneContext.GetInstance<T>() : null) ?? project._managers.GetInstance<T>();
    }

    /// <summary>Binds a service for the life of the program; a second one of the same type is an error.</summary>
    public void Bind<T>(T obj) => _managers.Bind(obj);

    public void Init()
    {
        if (IsInited) return;
        // First of all, since the services that are bound below already look others up.
        IsInited = true;
        Node.Name = nameof(ProjectContext);
        InitContainer();
        UpdateSceneContext();
        ProjectContextInitialized?.Invoke();
    }

    /// <summary>Looks again for the container of the active scene.</summary>
    public void UpdateSceneContext() => OnSceneLoaded(App.Current.Scenes.Active);

    /// <summary>Forgets a scene's container that is going.</summary>
    public void DestroySceneContext(SceneContext sceneContext)
    {
        if (_sceneContext == sceneContext) _sceneContext = null;
    }

    /// <summary>Binds the program's services.</summary>
    protected abstract void InitContainer();

    private static ProjectContext Create() =>
        App.Current.Resources.Load<Template>(nameof(ProjectContext))?.Create().Get<ProjectContext>()
        ?? throw new InvalidOperationException("No service can be found: there is neither a ProjectContext nor a resource of that name that makes one.");

    protected override void OnCreate()
    {
        if (Existing.Value is { } other && other != this)
        {
            Node.Destroy();
            return;
        }
        Existing.Value = this;
        Node.KeepForever();
        Init();
    }

    protected override void OnSceneLoaded(Scene scene)
    {
        // A scene that is loaded beside the active one changes nothing.
        if (!IsInited || scene != App.Current.Scenes.Active) return;
        foreach (var node in scene.Root.Children)
        {
            _sceneContext = node.Get<SceneContext>();
            if (_sceneContext != null) break;
        }
        if (_sceneContext == null) return;
        _sceneContext.Initialize();
        SceneContextInitialized?.Invoke();
    }
}

/// <summary>The services of one container, each under the type that was named when it was bound.</summary>
internal sealed class Bindings
{
    private readonly Dictionary<Type, object?> _managers = [];

    /// <summary>Binds a service; a second one of the same type is an error, and the first stays.</summary>
    public void Bind<T>(T obj) => _managers.Add(typeof(T), obj);

    /// <summary>The service, or null when none is bound under exactly this type.</summary>
    public T? GetInstance<T>() where T : class => (T?)_managers.GetValueOrDefault(typeof(T));
}
