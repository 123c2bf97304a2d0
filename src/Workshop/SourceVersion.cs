using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using Svg.Skia;

namespace Twinsight.Workshop;

/// <summary>Tells whether this program would still make the same levels and sounds as the one that made those on the disk.</summary>
/// <remarks>
/// The build notes a hash of every source file that takes part (see the project file), so nobody has to remember to count
/// a version up, and a change anywhere else leaves what was made as it is.
/// </remarks>
internal static class SourceVersion
{
    public static readonly string Levels = Of("Levels", typeof(SKCanvas), typeof(SKSvg));

    public static readonly string Pieces = Of("Pieces", typeof(SKCanvas), typeof(SKSvg));

    public static readonly string Sound = Of("Sound");

    /// <param name="libraries">Types of the packages that help: another version may draw otherwise.</param>
    private static string Of(string kind, params Type[] libraries)
    {
        var assembly = typeof(SourceVersion).Assembly;
        string sources = assembly.GetCustomAttributes<AssemblyMetadataAttribute>().Single(noted => noted.Key == kind).Value
            ?? throw new InvalidOperationException($"the build noted no sources for '{kind}'");
        // Not every system lists files in the same order.
        var parts = sources.Split(';').Concat(libraries.Select(type => type.Module.ModuleVersionId.ToString())).Order(StringComparer.Ordinal);
        return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join(' ', parts))));
    }
}
