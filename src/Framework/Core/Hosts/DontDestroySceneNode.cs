namespace Twinsight.Framework.Core;

/// <summary>A node for whatever has to survive scene changes without a node of its own.</summary>
public static class DontDestroySceneNode
{
    private static readonly PerApp<Node> Existing = new();

    public static Node Instance => Existing.Value ??= LastingNode.Create(nameof(DontDestroySceneNode));
}
