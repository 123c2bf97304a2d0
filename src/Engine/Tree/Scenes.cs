namespace Twinsight.Engine;

/// <summary>The available scenes, and those that are loaded.</summary>
public sealed class Scenes
{
    private const double CleanupDelay = 4;

    private readonly Node _root;
    private readonly List<(int Number, string Name, Action<Node> Build)> _registered = [];
    private readonly List<Scene> _loaded = [];
    private readonly Queue<Action> _pendingChanges = new();

    internal Scenes(Node root)
    {
        _root = root;
        Persistent = Active = new Scene(-1, "Lasting", new Node("Lasting", root));
    }

    /// <summary>Whether to skip the cleanup of memory after a scene change, which makes short runs faster.</summary>
    public bool KeepsMemory { get; set; }

    /// <summary>Raised when a scene was unloaded or replaced.</summary>
    public event Action<Scene>? Unloaded;

    /// <summary>The scene for new nodes without a parent.</summary>
    public Scene Active { get; private set; }

    /// <summary>The scene for nodes that are kept when the scene changes.</summary>
    public Scene Persistent { get; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Registers a scene. <paramref name="build"/> creates its nodes when it is loaded.</summary>
    public void Add(int number, string name, Action<Node> build) => _registered.Add((number, name, build));

    /// <summary>Loads a scene at the end of the frame, either replacing the others or in addition to them.</summary>
    public void Load(int number, bool beside = false)
    {
        if (!_registered.Exists(s => s.Number == number)) throw new ArgumentException($"There is no scene {number}; the current scenes stay loaded.", nameof(number));
        _pendingChanges.Enqueue(() => LoadNow(number, beside));
    }

    /// <summary>Unloads an additional scene at the end of the frame.</summary>
    public void Unload(Scene scene)
    {
        if (scene == Active) throw new ArgumentException($"The active scene '{scene.Name}' can't be unloaded; load another one to replace it.", nameof(scene));
        _pendingChanges.Enqueue(() => UnloadNow(scene));
    }

    internal void ApplyChanges()
    {
        while (_pendingChanges.TryDequeue(out var change)) change();
    }

    /// <summary>Destroys all scenes except <see cref="Persistent"/>.</summary>
    internal void DestroyAll()
    {
        while (_loaded.Count > 0) UnloadNow(_loaded[0]);
    }

    private void LoadNow(int number, bool beside)
    {
        var (_, name, build) = _registered.Find(s => s.Number == number);
        var scene = new Scene(number, name, new Node(name, _root));
        if (!beside)
        {
            // Set first, so that nodes created while the old scenes are destroyed belong to the new one.
            Active = scene;
            DestroyAll();
            App.Current.Resources.ReleaseUnused();
            // Free the memory when the new scene has opened, because this stops the whole program for a moment.
            Tween.Call(CleanupDelay, () =>
            {
                if (Active == scene && !KeepsMemory) App.Current.Workers.Run(ProcessMemory.ReleaseUnused);
            }).InRealTime();
        }
        _loaded.Add(scene);
        // Draw the lasting nodes over the scene.
        Persistent.Root.ToFront();
        Try(() => build(scene.Root), $"Building the scene '{name}' failed; it is shown without the missing nodes.");
        App.Current.Loop.CallAll(Hooks.SceneLoaded, scene: scene);
    }

    private void UnloadNow(Scene scene)
    {
        if (!_loaded.Remove(scene)) return;
        scene.Root.DestroyNow();
        Try(() => Unloaded?.Invoke(scene), $"A listener failed when the scene '{scene.Name}' was unloaded; the next scene is still loaded.");
    }

    private static void Try(Action action, string failure)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Log.Error(failure, e);
        }
    }
}
