namespace Twinsight.Engine;

/// <summary>The scenes that exist, and the ones that are loaded.</summary>
public sealed class Scenes
{
    private readonly Node _root;
    private readonly List<(int Number, string Name, Action<Node> Build)> _known = [];
    private readonly List<Scene> _loaded = [];
    private readonly Queue<(int Number, bool Beside)> _wanted = new();

    internal Scenes(Node root)
    {
        _root = root;
        Lasting = Active = new Scene(-1, "Lasting", new Node("Lasting", root));
    }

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
        _wanted.Enqueue((number, beside));
    }

    public void Load(string name, bool beside = false)
    {
        int index = _known.FindIndex(s => s.Name == name);
        if (index < 0) throw new ArgumentException($"There is no scene '{name}'; the others stay.", nameof(name));
        Load(_known[index].Number, beside);
    }

    internal void Switch()
    {
        // Taken inside the loop, so that a frame without a switch allocates nothing for the search below.
        while (_wanted.Count > 0)
        {
            var wanted = _wanted.Dequeue();
            if (!wanted.Beside) DestroyAll();
            var (number, name, build) = _known.Find(s => s.Number == wanted.Number);
            var scene = new Scene(number, name, new Node(name, _root));
            _loaded.Add(scene);
            if (!wanted.Beside) Active = scene;
            // What lasts across scenes is drawn over them.
            Lasting.Root.ToFront();
            build(scene.Root);
            App.Current.Loop.CallAll(Hooks.SceneLoaded, scene: scene);
        }
    }

    /// <summary>Destroys all scenes; what lasts across them stays.</summary>
    internal void DestroyAll()
    {
        foreach (var scene in _loaded) scene.Root.DestroyNow();
        _loaded.Clear();
    }
}
