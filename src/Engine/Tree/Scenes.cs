namespace Twinsight.Engine;

/// <summary>The scenes that exist, and the ones that are loaded.</summary>
public sealed class Scenes
{
    private const double RestAfter = 4;

    private readonly Node _root;
    private readonly List<(int Number, string Name, Action<Node> Build)> _known = [];
    private readonly List<Scene> _loaded = [];
    private readonly Queue<Action> _wanted = new();

    internal Scenes(Node root)
    {
        _root = root;
        Lasting = Active = new Scene(-1, "Lasting", new Node("Lasting", root));
    }

    /// <summary>Leaves what old scenes have used to the runtime, which frees it late. Short runs are faster so.</summary>
    public bool KeepsMemory { get; set; }

    /// <summary>Raised when a scene has gone, whether it was unloaded or replaced.</summary>
    public event Action<Scene>? Unloaded;

    /// <summary>The scene that new nodes belong to when no parent is given.</summary>
    public Scene Active { get; private set; }

    /// <summary>Holds what survives scene changes.</summary>
    public Scene Lasting { get; }

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Makes a scene known; <paramref name="build"/> fills its root when it is loaded.</summary>
    public void Add(int number, string name, Action<Node> build) => _known.Add((number, name, build));

    /// <summary>Loads a scene as soon as the current calls are over, in place of the others or beside them.</summary>
    public void Load(int number, bool beside = false)
    {
        if (!_known.Exists(s => s.Number == number)) throw new ArgumentException($"There is no scene {number}; the others stay.", nameof(number));
        _wanted.Enqueue(() => Enter(number, beside));
    }

    /// <summary>Takes a scene that was loaded beside the active one away again, as soon as the current calls are over.</summary>
    public void Unload(Scene scene)
    {
        if (scene == Active) throw new ArgumentException($"The active scene '{scene.Name}' can only be replaced; it stays.", nameof(scene));
        _wanted.Enqueue(() => Leave(scene));
    }

    internal void Switch()
    {
        while (_wanted.TryDequeue(out var change)) change();
    }

    /// <summary>Destroys all scenes; what lasts across them stays.</summary>
    internal void DestroyAll()
    {
        while (_loaded.Count > 0) Leave(_loaded[0]);
    }

    private void Enter(int number, bool beside)
    {
        var (_, name, build) = _known.Find(s => s.Number == number);
        var scene = new Scene(number, name, new Node(name, _root));
        if (!beside)
        {
            // First of all: what the old scenes' ends bring about has a place to be.
            Active = scene;
            DestroyAll();
            App.Current.Resources.LetGo();
            // Once the new one stands still: the whole program waits meanwhile, which would be seen while it opens.
            Tween.Call(RestAfter, () =>
            {
                if (Active == scene && !KeepsMemory) App.Current.Workers.Run(Memory.GiveBack);
            }).InRealTime();
        }
        _loaded.Add(scene);
        // What lasts across scenes is drawn over them.
        Lasting.Root.ToFront();
        Try(() => build(scene.Root), $"The scene '{name}' could not be built to its end; it goes on with what it has.");
        App.Current.Loop.CallAll(Hooks.SceneLoaded, scene: scene);
    }

    private void Leave(Scene scene)
    {
        if (!_loaded.Remove(scene)) return;
        scene.Root.DestroyNow();
        Try(() => Unloaded?.Invoke(scene), $"Somebody who waited for the end of the scene '{scene.Name}' failed; the next scene comes all the same.");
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
