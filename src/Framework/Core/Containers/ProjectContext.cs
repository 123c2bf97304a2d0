using System.Runtime.CompilerServices;

namespace Twinsight.Framework.Core;

/// <summary>The service container of the whole program. It also finds the services of the current scene.</summary>
/// <remarks>
/// Use <see cref="GetInstance{T}"/> for an optional service and <see cref="Require{T}"/> for a required one. Both look in the
/// <see cref="SceneContext"/> first, then here. A service is found only under the exact type it was bound as. The program has one
/// container: a subclass that creates and binds the services. If none exists yet, it is created from the resource "ProjectContext".
/// </remarks>
public abstract class ProjectContext : Component
{
    private static readonly PerApp<Holder> Existing = new();

    private readonly Bindings _managers = new();
    private SceneContext? _sceneContext;

    /// <summary>Raised each time a scene's container has been found, even if it is the same one as before.</summary>
    public event Action? SceneContextInitialized;

    public event Action? ProjectContextInitialized;

    /// <summary>Whether the container exists. Unlike <see cref="Instance"/>, this does not create it.</summary>
    public static bool IsProjectContext => Existing.Value != null;

    public static ProjectContext Instance => (Existing.Value ??= new Holder(App.Current.Find<ProjectContext>() ?? Create())).Context;

    public bool IsInited { get; private set; }

    /// <summary>The type names under which the program's services are bound, in the order of binding.</summary>
    public IReadOnlyList<string> ServiceNames => _managers.TypesOf<object>();

    /// <summary>Returns the service of this type from the scene, otherwise from the program, otherwise null.</summary>
    public static T? GetInstance<T>() where T : class
    {
        var project = Instance;
        project.Init();
        return (project._sceneContext.IsAlive() ? project._sceneContext.GetInstance<T>() : null) ?? project._managers.GetInstance<T>();
    }

    /// <summary>Like <see cref="GetInstance{T}"/>, but throws if there is no such service. The error names the caller and the missing type.</summary>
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

    /// <summary>Binds a service for the whole run of the program. Throws if the type is already bound.</summary>
    public void Bind<T>(T obj) => _managers.Bind(obj);

    public void Init()
    {
        if (IsInited) return;
        // Set this first: services bound below already look up other services.
        IsInited = true;
        Node.Name = nameof(ProjectContext);
        Install(InitContainer);
        UpdateSceneContext();
        ProjectContextInitialized?.Invoke();
    }

    /// <summary>Searches the active scene for its container again.</summary>
    public void UpdateSceneContext() => OnSceneLoaded(App.Current.Scenes.Active);

    /// <summary>Forgets the container of a scene that is being destroyed.</summary>
    public void DestroySceneContext(SceneContext sceneContext)
    {
        if (_sceneContext == sceneContext) _sceneContext = null;
    }

    /// <summary>Binds the program's services. Services that have to wait for something are bound later, through <see cref="Install"/>.</summary>
    protected abstract void InitContainer();

    /// <summary>Runs a step that binds services. If it throws, the program quits with the reason, because it can't run with missing services.</summary>
    protected void Install(Action step) => Bindings.Install(this, step);

    /// <summary>Runs steps that bind services, spread over several frames.</summary>
    protected void Install(IEnumerator<Wait> steps) => App.Current.Routines.Run(Bindings.Install(this, steps), this);

    private static ProjectContext Create() =>
        App.Current.Resources.Load<Template>(nameof(ProjectContext))?.Create().Get<ProjectContext>()
        ?? throw new InvalidOperationException("No service can be found: there is no ProjectContext, and no resource of that name to create it from.");

    protected override void OnCreate()
    {
        if (Existing.Value is { } first && first.Context != this)
        {
            Node.Destroy();
            return;
        }
        Existing.Value = new Holder(this);
        Node.KeepBetweenScenes();
        Init();
    }

    protected override void OnSceneLoaded(Scene scene)
    {
        // Scenes that are loaded in addition to the active one are ignored.
        if (!IsInited || scene != App.Current.Scenes.Active) return;
        _sceneContext = scene.Root.Get<SceneContext>();
        foreach (var node in scene.Root.Children) _sceneContext ??= node.Get<SceneContext>();
        if (_sceneContext == null) return;
        _sceneContext.Initialize();
        SceneContextInitialized?.Invoke();
    }

    /// <summary>Keeps the container available after its component is destroyed: services are still requested while the program quits.</summary>
    private sealed record Holder(ProjectContext Context);
}

/// <summary>The services of one container, each stored under the type it was bound as.</summary>
internal sealed class Bindings
{
    private readonly Dictionary<Type, object?> _managers = [];

    /// <summary>Runs a step that binds services. If it throws, the program quits.</summary>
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

    /// <summary>Binds a service. Throws if the type is already bound; the first service stays.</summary>
    public void Bind<T>(T obj)
    {
        if (!_managers.TryAdd(typeof(T), obj)) throw new ArgumentException($"A service is already bound as {typeof(T).Name}; the second one is not bound.");
    }

    /// <summary>Returns the service bound as exactly this type, or null.</summary>
    public T? GetInstance<T>() where T : class => (T?)_managers.GetValueOrDefault(typeof(T));

    /// <summary>Returns the names of the bound types whose service is also a <typeparamref name="T"/>.</summary>
    public List<string> TypesOf<T>() => [.. _managers.Where(binding => binding.Value is T).Select(binding => binding.Key.Name)];
}
