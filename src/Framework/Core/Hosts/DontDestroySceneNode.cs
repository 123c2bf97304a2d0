using Twinsight.Engine;

namespace Twinsight.Framework.Core;

/// <summary>A node for whatever has to survive scene changes without a node of its own.</summary>
public static class DontDestroySceneNode
{
    private static Node? mInstance;

    public static Node Instance
    {
        get
        {
            if (!mInstance.IsAlive()) mInstance = LastingNode.Create(nameof(DontDestroySceneNode));
            return mInstance;
        }
    }
}
