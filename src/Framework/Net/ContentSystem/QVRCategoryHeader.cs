namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>One folder of a content package and how many assets it holds.</summary>
public sealed class QVRCategoryHeader : QVRHeaderBase
{
    /// <summary>Bytes that the record takes in the file.</summary>
    public const int Size = 6;

    public ushort count;
}
