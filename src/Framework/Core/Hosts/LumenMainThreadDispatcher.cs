using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>Brings actions from any thread to the main thread, where they run in their order in the next frame.</summary>
/// <remarks>The component is the program's handle on the engine's queue; actions get there also before it exists.</remarks>
public sealed class LumenMainThreadDispatcher : Component
{
    private static LumenMainThreadDispatcher? _Instance;

    public static LumenMainThreadDispatcher Instance
    {
        get
        {
            if (!_Instance.IsAlive()) _Instance = LastingNode.With<LumenMainThreadDispatcher>(nameof(LumenMainThreadDispatcher));
            return _Instance;
        }
    }

    /// <summary>Makes sure that the component exists.</summary>
    public static void Initialize() => _ = Instance;

    /// <summary>Queues an action; to be called from any thread, even from one that outlives the program's end.</summary>
    public static void EnqueueStatic(Action? action)
    {
        if (action != null) App.Running?.MainThread.Post(action);
    }

    public void Enqueue(Action? action) => EnqueueStatic(action);

    protected override void OnCreate()
    {
        if (_Instance.IsAlive())
        {
            Remove();
            return;
        }
        _Instance = this;
        Node.KeepForever();
    }
}
