using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Svg.Skia;

namespace Twinsight.Workshop;

/// <summary>Hashes of the code that creates levels, puzzle pictures and sounds. If a hash has changed, files on the disk are created again.</summary>
/// <remarks>
/// The build calculates a hash of every source file involved (see the project file). No version number has to be maintained, and changes elsewhere don't affect
/// existing files.
/// </remarks>
internal static class SourceVersion
{
    public static readonly string Levels = ComputeHash("Levels", typeof(SKCanvas), typeof(SKSvg));

    public static readonly string Pieces = ComputeHash("Pieces", typeof(SKCanvas), typeof(SKSvg));

    public static readonly string Sound = ComputeHash("Sound");

    /// <param name="libraries">Types from the libraries that are used for drawing, because another version may draw differently.</param>
    private static string ComputeHash(string kind, params Type[] libraries)
    {
        var assembly = typeof(SourceVersion).Assembly;
        string sources = assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(noted => noted.Key == kind).Value
            ?? throw new InvalidOperationException($"the build has stored no source version for '{kind}'");
        // Not every system lists files in the same order.
        var parts = sources.Split(';').Concat(libraries.Select(type => type.Module.ModuleVersionId.ToString())).Order(StringComparer.Ordinal);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join(' ', parts))));
    }
}
