namespace Twinsight.Framework.Core;

/// <summary>Runs actions from any thread on the main thread, in order, in the next frame.</summary>
/// <remarks>The queue itself belongs to the engine, so actions can be queued before this component exists.</remarks>
public sealed class LumenMainThreadDispatcher : Component
{
    private static readonly PerApp<LumenMainThreadDispatcher> Existing = new();

    public static LumenMainThreadDispatcher Instance =>
        Existing.Value ??= PersistentNode.CreateWith<LumenMainThreadDispatcher>(nameof(LumenMainThreadDispatcher));

    /// <summary>Creates the component if it doesn't exist yet.</summary>
    public static void Initialize() => _ = Instance;

    /// <summary>Queues an action. Can be called from any thread, even after the program has ended.</summary>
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
        Node.KeepBetweenScenes();
    }
}
