namespace Twinsight.Framework.Net.Queue;

/// <summary>Tells the request queue that a frame has passed.</summary>
public sealed class ENetworkRequestHelper : Component
{
    public event Action? Updated;

    protected override void OnUpdate() => Updated?.Invoke();
}
