namespace Twinsight.Engine;

/// <summary>Builds copies of a node under any parent, such as the cells of a list.</summary>
public sealed class Template(string name, Action<Node> build)
{
    public string Name => name;

    /// <summary>
    /// Builds a copy under a parent. The node is activated only when it is complete, so that its components can find each other when they are
    /// created.
    /// </summary>
    public Node Create(Node? parent = null)
    {
        var node = new Node(name, parent) { Active = false };
        build(node);
        node.Active = true;
        return node;
    }
}
