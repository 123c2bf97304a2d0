namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>What every record in a content package's tables begins with.</summary>
public abstract class QVRHeaderBase
{
    public uint hash_name;
}
