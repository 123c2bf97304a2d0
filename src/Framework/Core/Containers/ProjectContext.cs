using System.Runtime.CompilerServices;

namespace Twinsight.Framework.Core;

/// <summary>Holds the services that live as long as the program, and finds those of the current scene.</summary>
/// <remarks>
/// Code anywhere asks <see cref="GetInstance{T}"/>, or <see cref="Require{T}"/> when it can't do without: the
/// <see cref="SceneContext"/> answers first, then this container. A service is found only under the type that it was bound as.
/// The program has one, whose subclass creates the services and binds them. When nobody made it, the resource named
/// "ProjectContext" is built.
/// </remarks>
public abstract class ProjectContext : Component
{
    private static readonly PerApp<Holder> Existing = new();

    private readonly Bindings _managers = new();
    private SceneContext? _sceneContext;

    /// <summary>Raised whenever a scene's container was found, also when it was known before.</summary>
    public event Action? SceneContextInitialized;

    public event Action? ProjectContextInitialized;

    /// <summary>Whether the container exists; asking does not create it.</summary>
    public static bool IsProjectContext => Existing.Value != null;

    public static ProjectContext Instance => (Existing.Value ??= new Holder(App.Current.Find<ProjectContext>() ?? Create())).Context;

    public bool IsInited { get; private set; }

    /// <summary>The names under which the program's services are bound, in their order.</summary>
    public IReadOnlyList<string> ServiceNames => _managers.TypesOf<object>();

    /// <summary>The scene's service of that type, else the program's, else null.</summary>
    public static T? GetInstance<T>() where T : class
    {
        var project = Instance;
        project.Init();
        return (project._sceneContext.IsAlive() ? project._sceneContext.GetInstance<T>() : null) ?? project._managers.GetInstance<T>();
    }

    /// <summary>The same for whoever can't do without: a missing service is an error that says who asked for what.</summary>
    public static T Require<T>([CallerFilePath] string file = "", [CallerMemberName] string member = "") where T : class
    {
        if (GetInstance<T>() is { } found) return found;
        string wanted = typeof(T).Name;
        var project = Instance;
        var others = project._managers.TypesOf<T>();
        if (project._sceneContext.IsAlive()) others = [.. others.Union(project._sceneContext.TypesOf<T>())];
        throw new InvalidOperationException($"{Path.GetFileNameWithoutExtension(file)}.{member} needs a service bound as {wanted}, and there is none"
            + (others.Count == 0 ? "." : $"; there is one bound as {string.Join(", ", others)}."));
    }

    /// <summary>Binds a service for the life of the program; a second one of the same type is an error.</summary>
    public void Bind<T>(T obj) => _managers.Bind(obj);

    public void Init()
    {
        if (IsInited) return;
        // First of all, since the services that are bound below already look others up.
        IsInited = true;
        Node.Name = nameof(ProjectContext);
        Install(InitContainer);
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

    /// <summary>Binds the program's services; those that must wait for something come later, through <see cref="Install"/>.</summary>
    protected abstract void InitContainer();

    /// <summary>Does a step that binds services. Nothing can be relied on when some are missing, so one that fails ends the program with its reason.</summary>
    protected void Install(Action step) => Bindings.Install(this, step);

    /// <summary>Does steps that bind services, over as many frames as they need.</summary>
    protected void Install(IEnumerator<Wait> steps) => App.Current.Routines.Run(Bindings.Install(this, steps), this);

    private static ProjectContext Create() =>
        App.Current.Resources.Load<Template>(nameof(ProjectContext))?.Create().Get<ProjectContext>()
        ?? throw new InvalidOperationException("No service can be found: there is neither a ProjectContext nor a resource of that name that makes one.");

    protected override void OnCreate()
    {
        if (Existing.Value is { } first && first.Context != this)
        {
            Node.Destroy();
            return;
        }
        Existing.Value = new Holder(this);
        Node.KeepForever();
        Init();
    }

    protected override void OnSceneLoaded(Scene scene)
    {
        // A scene that is loaded beside the active one changes nothing.
        if (!IsInited || scene != App.Current.Scenes.Active) return;
        _sceneContext = scene.Root.Get<SceneContext>();
        foreach (var node in scene.Root.Children) _sceneContext ??= node.Get<SceneContext>();
        if (_sceneContext == null) return;
        _sceneContext.Initialize();
        SceneContextInitialized?.Invoke();
    }

    /// <summary>Keeps the container when its component is gone: while the program ends, services are still asked for.</summary>
    private sealed record Holder(ProjectContext Context);
}

/// <summary>The services of one container, each under the type that was named when it was bound.</summary>
internal sealed class Bindings
{
    private readonly Dictionary<Type, object?> _managers = [];

    /// <summary>Does a step that binds services; one that fails ends the program.</summary>
    public static void Install(Component container, Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            App.Current.Quit($"{container.GetType().Name} could not prepare all that the game needs: {e.Message}");
            throw;
        }
    }

    public static IEnumerator<Wait> Install(Component container, IEnumerator<Wait> steps)
    {
        bool goesOn = true;
        while (true)
        {
            Install(container, () => goesOn = steps.MoveNext());
            if (!goesOn) yield break;
            yield return steps.Current;
        }
    }

    /// <summary>Binds a service; a second one of the same type is an error, and the first stays.</summary>
    public void Bind<T>(T obj)
    {
        if (!_managers.TryAdd(typeof(T), obj)) throw new ArgumentException($"A service is bound as {typeof(T).Name} already; a second one is refused.");
    }

    /// <summary>The service, or null when none is bound under exactly this type.</summary>
    public T? GetInstance<T>() where T : class => (T?)_managers.GetValueOrDefault(typeof(T));

    /// <summary>The names under which services are bound that could be used as this type.</summary>
    public List<string> TypesOf<T>() => [.. _managers.Where(binding => binding.Value is T).Select(binding => binding.Key.Name)];
}
