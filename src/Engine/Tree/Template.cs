namespace Twinsight.Engine;

/// <summary>Something that can be built again and again under any parent: a list's cell, a window.</summary>
public sealed class Template(string name, Action<Node> build)
{
    public string Name => name;

    /// <summary>Builds one under the parent. It becomes active only when it is complete, so its parts see each other when they are created.</summary>
    public Node Create(Node? parent = null)
    {
        var node = new Node(name, parent) { Active = false };
        build(node);
        node.Active = true;
        return node;
    }
}
