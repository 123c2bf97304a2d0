namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>How a content package stores its assets.</summary>
public enum QVRDataType : byte
{
    TYPE_UNCOMPRESSED = 1,
    TYPE_COMPRESSED = 2,
}
