using System.Reflection;

namespace Twinsight.Engine;

/// <summary>What makes a node do something: override the hooks that you need, the others cost nothing.</summary>
public abstract class Component
{
    private bool _enabled = true;

    /// <summary>The node that this belongs to.</summary>
    public Node Node { get; private set; } = null!; // set by Attach before anything else can see the component

    public bool IsDead { get; private set; }

    /// <summary>The component's own switch; it works only while its node is active too.</summary>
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

    /// <summary>Whether it works now: switched on, on a node that is active in the tree.</summary>
    public bool IsWorking { get; private set; }

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; private set; }

    internal Hooks Hooks { get; private set; }

    internal Vector2 KnownSize { get; set; } = new(float.NaN);

    /// <summary>Learns on any thread what the components of an assembly are like. The first window with some of them opens sooner then.</summary>
    public static void Learn(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type.IsSubclassOf(typeof(Component)) && !type.ContainsGenericParameters) HookFinder.Of(type);
    }

    /// <summary>Runs a routine that ends with this component's node; its first step is done before this returns.</summary>
    public Routine Run(IEnumerator<Wait> steps) => App.Current.Routines.Run(steps, this);

    public void StopRoutines() => App.Current.Routines.StopAll(this);

    /// <summary>Takes the component off its node at once.</summary>
    public void Remove() => Node.Remove(this);

    /// <summary>The first time that the node is active, inside the call that adds the component.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Before the component's first frame.</summary>
    protected virtual void OnStart() { }

    /// <summary>Fifty times a game second, whatever the frame rate.</summary>
    protected virtual void OnFixedUpdate() { }

    protected virtual void OnUpdate() { }

    /// <summary>Each frame, after all updates, routines and tweens.</summary>
    protected virtual void OnLateUpdate() { }

    /// <summary>The node's rectangle has another size than when this was last called.</summary>
    protected virtual void OnResize() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>The program ends; the last chance to save.</summary>
    protected virtual void OnQuit() { }

    /// <summary>The window got (true) or lost (false) the focus.</summary>
    protected virtual void OnFocus(bool focused) { }

    protected virtual void OnSceneLoaded(Scene scene) { }

    internal void Attach(Node node)
    {
        if (Node != null) throw new InvalidOperationException($"This {GetType().Name} belongs to '{Node.Path}' already.");
        Node = node;
        Hooks = HookFinder.Of(GetType());
    }

    internal void Refresh()
    {
        // At once: the node may be switched on again before the next frame.
        if (!Node.ActiveInTree) StopRoutines();
        bool works = _enabled && Node.ActiveInTree && !IsDead;
        if (Node.ActiveInTree && !IsCreated && !IsDead)
        {
            IsCreated = true;
            Call(Hooks.Create);
            works = _enabled && Node.ActiveInTree && !IsDead;
        }
        if (works == IsWorking) return;
        IsWorking = works;
        App.Current.RedrawChanges();
        if (works) App.Current.Loop.Add(this);
        else App.Current.Loop.Drop(this);
        Call(works ? Hooks.Enable : Hooks.Disable);
    }

    internal void Die()
    {
        if (IsDead) return;
        IsDead = true;
        Refresh();
        App.Current.Routines.StopAll(this);
        if (IsCreated) Call(Hooks.Destroy);
    }

    /// <summary>Calls one hook; what it throws is logged and goes no further.</summary>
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
            Log.Error($"{GetType().Name} on '{Node.Path}' failed in {hook}; the others go on.", e);
        }
    }

    internal void StartOnce()
    {
        if (IsStarted) return;
        IsStarted = true;
        Call(Hooks.Start);
    }
}
