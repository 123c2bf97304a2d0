namespace Twinsight.Engine;

/// <summary>Calls the hooks of all working components, in the order in which the components were enabled.</summary>
internal sealed class Loop
{
    private static readonly Hooks[] Called =
        [Hooks.Start, Hooks.FixedUpdate, Hooks.Update, Hooks.LateUpdate, Hooks.Resize, Hooks.Quit, Hooks.Focus, Hooks.SceneLoaded];

    private readonly Dictionary<Hooks, Roll> _rolls = Called.ToDictionary(h => h, _ => new Roll());

    public void Add(Component component)
    {
        foreach (var hook in Called)
            if (IsCalled(component, hook)) _rolls[hook].Add(component);
    }

    public void Remove(Component component)
    {
        foreach (var hook in Called)
            if (IsCalled(component, hook)) _rolls[hook].Remove(component);
    }

    /// <summary>Calls OnStart for the components that were added since the last frame.</summary>
    public void Start()
    {
        var roll = _rolls[Hooks.Start];
        for (int i = 0; i < roll.Count; i++) roll[i]?.StartOnce();
        roll.Clear();
    }

    public void CallAll(Hooks hook, bool focused = false, Scene? scene = null)
    {
        var roll = _rolls[hook];
        // Components added during the loop have to wait for the next one.
        int count = roll.Count;
        for (int i = 0; i < count; i++) roll[i]?.Call(hook, focused, scene);
        roll.CloseGaps();
    }

    /// <summary>Calls OnResize for components whose node has a new size. Returns false when there were none.</summary>
    public bool ReportSizes()
    {
        var roll = _rolls[Hooks.Resize];
        bool isNews = false;
        for (int i = 0; i < roll.Count; i++)
        {
            if (roll[i] is not { } component) continue;
            var size = component.Node.Size;
            if (component.KnownSize == size) continue;
            component.KnownSize = size;
            component.Call(Hooks.Resize);
            isNews = true;
        }
        roll.CloseGaps();
        return isNews;
    }

    private static bool IsCalled(Component component, Hooks hook) => hook == Hooks.Start ? !component.IsStarted : (component.Hooks & hook) != 0;

    /// <summary>A list that can change while it is read: removed components leave gaps, which are closed afterwards.</summary>
    private sealed class Roll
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
