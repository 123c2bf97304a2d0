using System.Reflection;

namespace Twinsight.Engine;

/// <summary>The base class for the behaviour of nodes. Override only the hooks that you need; the others cost no time.</summary>
public abstract class Component
{
    private bool _enabled = true;

    // The last exception of each hook that has failed.
    private Dictionary<Hooks, string>? _failures;

    /// <summary>The node that the component belongs to.</summary>
    public Node Node { get; private set; } = null!; // set by Attach before anything else can see the component

    public bool IsDestroyed { get; private set; }

    /// <summary>Whether the component is enabled. It only works while its node is active too.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Node != null) Refresh();
        }
    }

    /// <summary>Whether the component works now: it is enabled and its node is active in the tree.</summary>
    public bool IsActive { get; private set; }

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; private set; }

    internal Hooks Hooks { get; private set; }

    internal Vector2 KnownSize { get; set; } = new(float.NaN);

    /// <summary>Prepares the component types of an assembly, so that the first window that uses them opens faster. Can run on any thread.</summary>
    public static void WarmUp(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type.IsSubclassOf(typeof(Component)) && !type.ContainsGenericParameters) HookFinder.Of(type);
    }

    /// <summary>Starts a routine, which stops when the node is deactivated or destroyed. Its first step runs before this method returns.</summary>
    public Routine Run(IEnumerator<Wait> steps) => App.Current.Routines.Run(steps, this);

    public void StopRoutines() => App.Current.Routines.StopAll(this);

    /// <summary>Removes the component from its node at once.</summary>
    public void Remove() => Node.Remove(this);

    /// <summary>Called once: during the call that adds the component if the node is active, otherwise when the node becomes active.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Called before the component's first frame.</summary>
    protected virtual void OnStart() { }

    /// <summary>Called 50 times per game second, independent of the frame rate.</summary>
    protected virtual void OnFixedUpdate() { }

    protected virtual void OnUpdate() { }

    /// <summary>Called once per frame, after all updates, routines and tweens.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>Called before the component is first drawn, and whenever the size of the node's rectangle has changed.</summary>
    protected virtual void OnResize() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Called when the program ends, as the last chance to save.</summary>
    protected virtual void OnQuit() { }

    /// <summary>Called when the window gets (true) or loses (false) the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnSceneLoaded(Scene scene) { }

    internal void Attach(Node node)
    {
        if (Node != null) throw new InvalidOperationException($"This {GetType().Name} already belongs to '{Node.Path}'.");
        Node = node;
        Hooks = HookFinder.Of(GetType());
    }

    internal void Refresh()
    {
        // Stop the routines now, because the node may be activated again before the next frame.
        if (!Node.ActiveInTree) StopRoutines();
        bool works = _enabled && Node.ActiveInTree && !IsDestroyed;
        if (Node.ActiveInTree && !IsCreated && !IsDestroyed)
        {
            IsCreated = true;
            Call(Hooks.Create);
            works = _enabled && Node.ActiveInTree && !IsDestroyed;
        }
        if (works == IsActive) return;
        IsActive = works;
        App.Current.RedrawChanges();
        if (works) App.Current.Loop.Add(this);
        else App.Current.Loop.Remove(this);
        Call(works ? Hooks.Enable : Hooks.Disable);
    }

    internal void DestroyComponent()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Refresh();
        App.Current.Routines.StopAll(this);
        if (IsCreated) Call(Hooks.Destroy);
    }

    /// <summary>Calls one hook. Exceptions are logged and not passed on.</summary>
    internal void Call(Hooks hook, bool focused = false, Scene? scene = null)
    {
        if ((Hooks & hook) == 0) return;
        try
        {
            switch (hook)
            {
                case Hooks.Create: OnCreate(); break;
                case Hooks.Enable: OnEnable(); break;
                case Hooks.Start: OnStart(); break;
                case Hooks.FixedUpdate: OnFixedUpdate(); break;
                case Hooks.Update: OnUpdate(); break;
                case Hooks.LateUpdate: OnLateUpdate(); break;
                case Hooks.Resize: OnResize(); break;
                case Hooks.Disable: OnDisable(); break;
                case Hooks.Destroy: OnDestroy(); break;
                case Hooks.Quit: OnQuit(); break;
                case Hooks.Focus: OnFocus(focused); break;
                case Hooks.SceneLoaded when scene != null: OnSceneLoaded(scene); break;
            }
        }
        catch (Exception e)
        {
            // A hook that runs every frame may fail every frame. Log repeated failures only once.
            string failure = e.ToString();
            if (_failures?.GetValueOrDefault(hook) == failure) return;
            (_failures ??= [])[hook] = failure;
            Log.Error($"{GetType().Name} on '{Node.Path}' failed in {hook}; the other components continue.", e);
        }
    }

    internal void StartOnce()
    {
        if (IsStarted) return;
        IsStarted = true;
        Call(Hooks.Start);
    }
}
