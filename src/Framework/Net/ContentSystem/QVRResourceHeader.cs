namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Where one asset lies in a content package.</summary>
public sealed class QVRResourceHeader : QVRHeaderBase
{
    /// <summary>Bytes that the record takes in the file.</summary>
    public const int Size = 12;

    /// <summary>First byte of the asset, counted from the start of the data area.</summary>
    public uint offset;

    /// <summary>Size of the asset itself, whatever it takes in the file.</summary>
    public uint length;
}
