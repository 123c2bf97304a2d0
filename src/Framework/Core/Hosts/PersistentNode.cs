namespace Twinsight.Framework.Core;

/// <summary>Creates nodes that survive scene changes.</summary>
internal static class PersistentNode
{
    public static T CreateWith<T>(string name) where T : Component, new() => Create(name).Add<T>();

    public static Node Create(string name) => new(name, App.Current.Scenes.Persistent.Root);
}

/// <summary>A shared node that survives scene changes, for components without a node of their own.</summary>
public static class DontDestroySceneNode
{
    private static readonly PerApp<Node> Existing = new();

    public static Node Instance => Existing.Value ??= PersistentNode.Create(nameof(DontDestroySceneNode));
}
