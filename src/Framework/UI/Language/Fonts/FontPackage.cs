using System.IO.Compression;
using System.Text.Json;

namespace Twinsight.Framework.UI.Localization;

/// <summary>The fonts of a downloaded package: a zip file with fonts, their list "faces.json", and the font styles "styles.json".</summary>
/// <remarks>The font families are registered under unique names, so that they don't replace existing ones.</remarks>
internal sealed class FontPackage : IDisposable
{
    private readonly HashSet<string> _families = [];

    private FontPackage(RichFontFile fontFile) => FontFile = fontFile;

    public RichFontFile FontFile { get; }

    /// <summary>Opens a package. Throws if it is damaged; in that case no fonts stay registered.</summary>
    public static FontPackage Open(string path, string name)
    {
        using var zip = ZipFile.OpenRead(path);
        foreach (var entry in zip.Entries)
            if (Files.Resolve(path, entry.FullName) == null) throw new InvalidDataException($"The entry '{entry.FullName}' has a path outside the package.");
        var faces = JsonSerializer.Deserialize<List<Face>>(Read(zip, "faces.json"), JsonFormat.Standard) ?? [];
        if (faces.Exists(f => f is not { Family.Length: > 0, File.Length: > 0 }))
            throw new InvalidDataException("A font in the list has no family or no file.");
        var styles = RichFontFile.Read(Read(zip, "styles.json"));
        var package = new FontPackage(new RichFontFile
        {
            RichFonts = styles.RichFonts.ConvertAll(f => faces.Exists(face => face.Family == f.Family) ? f with { Family = OwnName(f.Family) } : f),
        });
        try
        {
            foreach (var face in faces)
            {
                Fonts.Add(OwnName(face.Family), face.Weight, Read(zip, face.File));
                package._families.Add(OwnName(face.Family));
            }
            return package;
        }
        catch
        {
            package.Dispose();
            throw;
        }

        string OwnName(string family) => $"{name}/{family}";
    }

    public void Dispose()
    {
        foreach (var family in _families) Fonts.Remove(family);
    }

    private static byte[] Read(ZipArchive zip, string name)
    {
        using var stream = (zip.GetEntry(name) ?? throw new InvalidDataException($"The package has no '{name}'.")).Open();
        using var content = new MemoryStream();
        stream.CopyTo(content);
        return content.ToArray();
    }

    private sealed record Face(string Family, int Weight, string File);
}
