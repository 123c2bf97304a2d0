namespace Twinsight.Engine;

/// <summary>Arranges the nodes whose parents lay out their children, once a frame and only where something changed.</summary>
public sealed class Layout
{
    /// <summary>Asks for the node's children to be arranged before the next picture.</summary>
    internal void Request(Node? node) { }

    internal void Run() { }
}
