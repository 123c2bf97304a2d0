namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>The first bytes of a content package: what it is, and how long its tables are.</summary>
public sealed class QVRFileHeader
{
    /// <summary>Bytes that the header takes in the file.</summary>
    public const int Size = 13;

    public ushort resource_definition;
    public ushort format_verison;
    public QVRDataType data_type;
    public uint categories_count;
    public uint resources_count;
}
