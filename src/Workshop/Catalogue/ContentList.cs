using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Twinsight.Framework.Net.ContentSystem;

namespace Twinsight.Workshop.Catalogue;

/// <summary>Packs a list for the content server, and creates its version file.</summary>
internal static class ContentList
{
    public const string PackageEnding = ".qvr", VersionEnding = ".version";

    /// <summary>
    /// The server's folders with the lists of levels, one for each game version. Players use the list of the version with which they started, unless an A/B
    /// test gives them another one.
    /// </summary>
    public static readonly string[] VersionFolders = ["versions/2.5.0/", "versions/2.7.0/"];

    /// <summary>Returns a number that changes with the list. It doesn't have to increase, because the game only checks whether it is different.</summary>
    public static byte[] Version(string list) =>
        Encoding.ASCII.GetBytes((BitConverter.ToInt32(SHA256.HashData(Encoding.UTF8.GetBytes(list))) & int.MaxValue).ToString(CultureInfo.InvariantCulture));

    public static byte[] Pack(string name, string list)
    {
        var package = new QVRPackageWriter(compress: true);
        package.AddResource(name, () => Encoding.UTF8.GetBytes(list));
        return package.ToArray();
    }
}
