namespace Twinsight.Framework.Core;

/// <summary>Brings actions from any thread to the main thread, where they run in their order in the next frame.</summary>
/// <remarks>The component is the program's handle on the engine's queue; actions get there also before it exists.</remarks>
public sealed class LumenMainThreadDispatcher : Component
{
    private static readonly PerApp<LumenMainThreadDispatcher> Existing = new();

    public static LumenMainThreadDispatcher Instance =>
        Existing.Value ??= LastingNode.With<LumenMainThreadDispatcher>(nameof(LumenMainThreadDispatcher));

    /// <summary>Makes sure that the component exists.</summary>
    public static void Initialize() => _ = Instance;

    /// <summary>Queues an action; to be called from any thread, even from one that outlives the program's end.</summary>
    public static void EnqueueStatic(Action? action)
    {
        if (action != null) App.Running?.MainThread.Post(action);
    }

    protected override void OnCreate()
    {
        if (Existing.Value != null)
        {
            Remove();
            return;
        }
        Existing.Value = this;
        Node.KeepForever();
    }
}
