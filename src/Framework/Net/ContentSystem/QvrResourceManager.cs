using System.Text;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads single assets from package files. The file is opened and closed for each asset.</summary>
public sealed class QvrResourceManager
{
    public byte[]? GetResourceBytes(string filePathName, string assetName) =>
        GetResourceBytes(filePathName, HashValue.Hash(assetName));

    /// <summary>Returns the bytes of an asset; null if the file or the asset is missing or damaged.</summary>
    public byte[]? GetResourceBytes(string filePath, uint assetHash)
    {
        if (!File.Exists(filePath)) return null;
        using var parser = new QVRPackageParser();
        return parser.Initialize(filePath) ? parser.ResourceBytes(assetHash) : null;
    }

    public string GetResourceString(string filePathName, string assetName) =>
        GetResourceString(filePathName, HashValue.Hash(assetName));

    /// <summary>Returns an asset as text; empty if the file or the asset is missing or damaged.</summary>
    public string GetResourceString(string filePathName, uint assetHash) =>
        GetResourceBytes(filePathName, assetHash) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>Returns an asset from a package in memory as text; empty if it is missing or damaged.</summary>
    public string GetResourceString(byte[] data, string assetName)
    {
        using var parser = new QVRPackageParser();
        return parser.Initialize(data) && parser.ResourceBytes(assetName) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";
    }

    public bool IsValidQvr(byte[] data)
    {
        using var parser = new QVRPackageParser();
        return parser.Initialize(data);
    }

    /// <summary>Whether all assets in the package can be read. This reads the whole package.</summary>
    public bool IsIntact(byte[] data)
    {
        using var parser = new QVRPackageParser();
        return parser.Initialize(data) && parser.IsIntact;
    }

    /// <inheritdoc cref="IsIntact(byte[])"/>
    public bool IsIntact(string filePath)
    {
        using var parser = new QVRPackageParser();
        return File.Exists(filePath) && parser.Initialize(filePath) && parser.IsIntact;
    }
}
