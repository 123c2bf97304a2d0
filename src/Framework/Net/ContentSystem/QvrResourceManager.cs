using System.Text;

namespace Twinsight.Framework.Net.ContentSystem;

/// <summary>Reads one asset at a time out of package files; opens and closes the file for each.</summary>
public sealed class QvrResourceManager
{
    public byte[]? GetResourceBytes(string filePathName, string assetName) =>
        GetResourceBytes(filePathName, HashValue.Hash(assetName));

    /// <summary>The asset's bytes; null when the file or the asset is missing or damaged.</summary>
    public byte[]? GetResourceBytes(string filePath, uint assetHash)
    {
        if (!File.Exists(filePath)) return null;
        using var parser = new QVRPackageParser();
        return parser.Initialize(filePath) ? parser.ResourceBytes(assetHash) : null;
    }

    public string GetResourceString(string filePathName, string assetName) =>
        GetResourceString(filePathName, HashValue.Hash(assetName));

    /// <summary>The asset as text; empty where <see cref="GetResourceBytes(string, uint)"/> gives null.</summary>
    public string GetResourceString(string filePathName, uint assetHash) =>
        GetResourceBytes(filePathName, assetHash) is { } bytes ? Encoding.UTF8.GetString(bytes) : "";

    /// <summary>The asset of a package that is in memory, as text; empty when it is missing or damaged.</summary>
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

    /// <summary>Whether every asset of the package can be read, which takes as long as reading them.</summary>
    public bool IsWhole(byte[] data)
    {
        using var parser = new QVRPackageParser();
        return parser.Initialize(data) && parser.IsWhole;
    }

    /// <inheritdoc cref="IsWhole(byte[])"/>
    public bool IsWhole(string filePath)
    {
        using var parser = new QVRPackageParser();
        return File.Exists(filePath) && parser.Initialize(filePath) && parser.IsWhole;
    }
}
