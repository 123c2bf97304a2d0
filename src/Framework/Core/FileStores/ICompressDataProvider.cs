namespace Twinsight.Framework.Core;

/// <summary>Makes byte arrays smaller, and whole again.</summary>
public interface ICompressDataProvider
{
    byte[]? Compress(byte[]? data);

    byte[]? Decompress(byte[]? data);
}
