namespace Twinsight.LiveOps;

/// <summary>Lets something on an event's screens be found by a name of its own: who points a player to it need not know where it stands.</summary>
public sealed class LiveOpsDetectableComponent(string id) : Component
{
    /// <summary>The name of the button that begins a level.</summary>
    public const string PlayButton = "play_button";

    private static readonly PerApp<List<LiveOpsDetectableComponent>> Known = new();

    private readonly string _id = id;

    private static List<LiveOpsDetectableComponent> Instances => Known.Value ??= [];

    /// <summary>A component beside the first one of that name; null when there is none.</summary>
    public static T? GetComponent<T>(string id) where T : Component => Instances.Find(one => one._id == id)?.Node.Get<T>();

    protected override void OnCreate() => Instances.Add(this);

    protected override void OnDestroy() => Instances.Remove(this);
}
