using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop.Catalogue;

/// <summary>A list as the content server gives it out: packed, with its version beside it.</summary>
internal static class ContentList
{
    public const string PackageEnding = ".qvr", VersionEnding = ".version";

    /// <summary>Players look for the lists of levels below the version that they began with, or the group that they are in.</summary>
    public static readonly string[] VersionFolders = ["versions/2.5.0/", "versions/2.7.0/"];

    /// <summary>What has changed gets another number; whether a larger one, nobody asks.</summary>
    public static byte[] Version(string list) =>
        Encoding.ASCII.GetBytes((BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(list))) & int.MaxValue).ToString(CultureInfo.InvariantCulture));

    public static byte[] Pack(string name, string list)
    {
        var package = new QVRPackageWriter(compress: true);
        package.AddResource(name, () => Encoding.UTF8.GetBytes(list));
        return package.ToArray();
    }
}
