namespace Twinsight.Engine;

/// <summary>Calls the hooks of all working components, in the order in which the components were enabled.</summary>
internal sealed class Loop
{
    private static readonly Hooks[] Called =
        [Hooks.Start, Hooks.FixedUpdate, Hooks.Update, Hooks.LateUpdate, Hooks.Resize, Hooks.Quit, Hooks.Focus, Hooks.SceneLoaded];

    private readonly Dictionary<Hooks, ComponentList> _components = Called.ToDictionary(h => h, _ => new ComponentList());

    public void Add(Component component)
    {
        foreach (var hook in Called)
            if (IsCalled(component, hook)) _components[hook].Add(component);
    }

    public void Remove(Component component)
    {
        foreach (var hook in Called)
            if (IsCalled(component, hook)) _components[hook].Remove(component);
    }

    /// <summary>Calls OnStart for the components that were added since the last frame.</summary>
    public void Start()
    {
        var list = _components[Hooks.Start];
        for (int i = 0; i < list.Count; i++) list[i]?.StartOnce();
        list.Clear();
    }

    public void CallAll(Hooks hook, bool focused = false, Scene? scene = null)
    {
        var list = _components[hook];
        // Components added during the loop have to wait for the next one.
        int count = list.Count;
        for (int i = 0; i < count; i++) list[i]?.Call(hook, focused, scene);
        list.CloseGaps();
    }

    /// <summary>Calls OnResize for components whose node has a new size. Returns false when there were none.</summary>
    public bool ReportSizes()
    {
        var list = _components[Hooks.Resize];
        bool isNews = false;
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i] is not { } component) continue;
            var size = component.Node.Size;
            if (component.KnownSize == size) continue;
            component.KnownSize = size;
            component.Call(Hooks.Resize);
            isNews = true;
        }
        list.CloseGaps();
        return isNews;
    }

    private static bool IsCalled(Component component, Hooks hook) => hook == Hooks.Start ? !component.IsStarted : (component.Hooks & hook) != 0;

    /// <summary>A list that can change while it is read: removed components leave gaps, which are closed afterwards.</summary>
    private sealed class ComponentList
    {
        private readonly List<Component?> _members = [];
        private bool _gaps;

        public int Count => _members.Count;

        public Component? this[int index] => _members[index];

        public void Add(Component component) => _members.Add(component);

        public void Remove(Component component)
        {
            // Search from the end, because the newest components are usually removed first.
            int index = _members.Count - 1;
            while (index >= 0 && _members[index] != component) index--;
            if (index < 0) return;
            _members[index] = null;
            _gaps = true;
        }

        public void Clear() => _members.Clear();

        public void CloseGaps()
        {
            if (!_gaps) return;
            _members.RemoveAll(static m => m == null);
            _gaps = false;
        }
    }
}
