namespace Twinsight.LiveOps;

/// <summary>Makes an element on an event's screens available by name, for example for a tutorial that points to it.</summary>
public sealed class LiveOpsDetectableComponent(string id) : Component
{
    /// <summary>The name of the button that starts a level.</summary>
    public const string PlayButton = "play_button";

    private static readonly PerApp<List<LiveOpsDetectableComponent>> AllInstances = new();

    private readonly string _id = id;

    private static List<LiveOpsDetectableComponent> Instances => AllInstances.Value ??= [];

    /// <summary>Returns a component on the node of the first element with this name; null if there is none.</summary>
    public static T? GetComponent<T>(string id) where T : Component => Instances.Find(one => one._id == id)?.Node.Get<T>();

    protected override void OnCreate() => Instances.Add(this);

    protected override void OnDestroy() => Instances.Remove(this);
}
